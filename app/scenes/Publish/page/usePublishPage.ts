import {useEffect, useLayoutEffect, useState} from 'react';
import {AppState} from 'react-native';
import type {PublishEditor} from '@/app/components/Input/RichTextInput/publishEditor';
import {ButtonTypes} from '@/app/components/overlays/AlertDialog';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {useReturn} from '@/app/components/useReturn';
import {OperTypes} from '@/app/constants/AppConfigTables';
import {onBackButton} from '@/app/platform/backButton';
import {hideKeyboard} from '@/app/platform/keyboard';
import {watchConnection} from '@/app/platform/network';
import {getRoutes, pop, popIfShowing, useScene} from '@/app/router';
import {outcome} from '@/packages/common/outcome';
import {PublishOperations} from './PublishOperations';
import {PublishPage, type PublishPageProps} from './publishPage';

/** Warns whoever begins to edit what somebody else is editing. */
async function checkFeedEditStatus(page: PublishPage) {
  const {feedId = '', activeUserId, getFeedLock} = page.props;
  const place = getRoutes().length;
  const isWriting = () => page.mounted && !page.isSubmitting;
  const leave = () => {
    // the steps to publishing may have opened above the page
    if (isWriting() && !popIfShowing(page.sceneId)) pop({popNum: getRoutes().length - place + 1});
  };
  const result = await outcome(getFeedLock, {feedId});
  const holders = Object.keys((result.ok && result.value) || {});
  if (!isWriting() || !holders.some(id => id !== activeUserId)) return;
  showDialog({
    headerText: '提示',
    bodyText: '当前文章正在被他人编辑，\n多人编辑可能会导致保存无效哦',
    confirmText: '退出编辑',
    cancelText: '仍然继续',
    buttonType: ButtonTypes.PUBLISH_MORE_PEOPLE_EDIT,
    onConfirm: leave,
  });
}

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
    const {feedId = '', operType, handleFeedLock} = page.props;
    const isUpdate = operType === OperTypes.UPDATE;
    page.mounted = true;
    operations.begin();
    // the last page of this text may have closed since
    operations.showNewest();
    askForNewest(page, operations);
    const stops = [
      watchConnection(operations.handleNetInfoChange),
      onBackButton(() => {
        if (!scene.isShowing()) return false;
        operations.handleClickBack();
        return true;
      }),
    ];
    const appState = AppState.addEventListener('change', now =>
      now === 'active' ? askForNewest(page, operations) : operations.keepNow(),
    );
    if (isUpdate) {
      outcome(handleFeedLock, {feedId, lockType: 'lock'});
      checkFeedEditStatus(page);
    }
    return () => {
      page.mounted = false;
      hideKeyboard();
      for (const stop of stops) stop();
      appState.remove();
      operations.end();
      if (isUpdate) outcome(handleFeedLock, {feedId, lockType: 'unlock'});
    };
  }, [page, operations, scene]);

  useReturn(operations.showNewest);

  const [refCallback] = useState(() => (editor?: PublishEditor) => {
    // its last value is still asked for when it has gone
    if (editor) page.hasEditor(editor);
  });
  return {state, operations, refCallback};
}
