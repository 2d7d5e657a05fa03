import {useEffect, useLayoutEffect, useState} from 'react';
import {AppState} from 'react-native';
import type {PublishEditor} from '@/app/components/Input/RichTextInput/publishEditor';
import {useOnReturn} from '@/app/components/useOnReturn';
import {onBackButton} from '@/app/platform/backButton';
import {hideKeyboard} from '@/app/platform/keyboard';
import {watchConnection} from '@/app/platform/network';
import {onPageEnd} from '@/app/platform/pageEnd';
import {useScene} from '@/app/router';
import {outcome} from '@/packages/common/outcome';
import {PublishOperations} from './PublishOperations';
import {PublishPage, type PublishPageProps} from './publishPage';

/** Fetches the drafts, because another device or window may have changed the text. */
async function askForNewest(page: PublishPage, {showNewest}: ReturnType<typeof PublishOperations>) {
  await outcome(page.props.fetchUserDrafts, {userId: page.writer, pagingMode: 'pageLoad'});
  showNewest();
}

/** Creates the publish page's state and operations, and connects them to the page's lifecycle. */
export function usePublishPage(props: PublishPageProps) {
  const scene = useScene();
  const [page] = useState(() => new PublishPage(props, scene.id, state => setState(state)));
  const [state, setState] = useState(page.state);
  const [operations] = useState(() => PublishOperations(page));
  useLayoutEffect(() => {
    page.props = props;
  });

  useEffect(() => {
    page.mounted = true;
    operations.begin();
    // another page of this text may have closed and saved while this one was opening
    operations.showNewest();
    askForNewest(page, operations);
    const stops = [
      watchConnection(operations.handleNetInfoChange),
      onPageEnd(() => {
        page.isEnding = true;
        operations.storeNow();
      }),
      onBackButton(() => {
        if (!scene.isShowing()) return false;
        operations.handleClickBack();
        return true;
      }),
    ];
    const appState = AppState.addEventListener('change', now =>
      now === 'active' ? askForNewest(page, operations) : operations.storeNow(),
    );
    operations.takeLock();
    return () => {
      page.mounted = false;
      hideKeyboard();
      for (const stop of stops) stop();
      appState.remove();
      operations.end();
      operations.giveLockBack();
    };
  }, [page, operations, scene]);

  useOnReturn(() => {
    operations.showNewest();
    operations.takeLock();
  });

  const [refCallback] = useState(() => (editor?: PublishEditor) => {
    // the editor passes undefined when it unmounts: `page` keeps the editor, because closing the page still reads its
    // text
    if (editor) page.setEditor(editor);
  });
  return {state, operations, refCallback};
}
