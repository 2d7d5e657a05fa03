import {useEffect, useLayoutEffect, useState} from 'react';
import {AppState} from 'react-native';
import type {PublishEditor} from '@/app/components/Input/RichTextInput/publishEditor';
import {useReturn} from '@/app/components/useReturn';
import {onBackButton} from '@/app/platform/backButton';
import {hideKeyboard} from '@/app/platform/keyboard';
import {watchConnection} from '@/app/platform/network';
import {onPageEnd} from '@/app/platform/pageEnd';
import {useScene} from '@/app/router';
import {outcome} from '@/packages/common/outcome';
import {PublishOperations} from './PublishOperations';
import {PublishPage, type PublishPageProps} from './publishPage';

/** Another device, or another window, may have gone on with the text. */
async function askForNewest(page: PublishPage, {showNewest}: ReturnType<typeof PublishOperations>) {
  await outcome(page.props.fetchUserDrafts, {userId: page.writer, pagingMode: 'pageLoad'});
  showNewest();
}

/** The publish page from its opening to its end. */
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
    // the last page of this text may have closed since
    operations.showNewest();
    askForNewest(page, operations);
    const stops = [
      watchConnection(operations.handleNetInfoChange),
      onPageEnd(() => operations.keepNow()),
      onBackButton(() => {
        if (!scene.isShowing()) return false;
        operations.handleClickBack();
        return true;
      }),
    ];
    const appState = AppState.addEventListener('change', now =>
      now === 'active' ? askForNewest(page, operations) : operations.keepNow(),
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

  useReturn(() => {
    operations.showNewest();
    operations.takeLock();
  });

  const [refCallback] = useState(() => (editor?: PublishEditor) => {
    // its last value is still asked for when it has gone
    if (editor) page.hasEditor(editor);
  });
  return {state, operations, refCallback};
}
