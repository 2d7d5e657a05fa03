import {ButtonTypes} from '@/app/components/overlays/AlertDialog';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {OperTypes} from '@/app/constants/AppConfigTables';
import {getRoutes, pop, popIfShowing} from '@/app/router';
import {outcome} from '@/packages/common/outcome';
import type {PublishPage} from './publishPage';

/** Warns the user if somebody else is already editing the article. */
async function checkFeedEditStatus(page: PublishPage) {
  const {feedId = '', activeUserId, getFeedLock} = page.props;
  const place = getRoutes().length;
  const isWriting = () => page.mounted && !page.isSubmitting;
  const leave = () => {
    // if a publishing step is open above the page, `popIfShowing` returns false: close the steps together with the page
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

/** Lock calls run one after the other: if an unlock overtook its lock, the article would stay locked for hours. */
let lastCall: Promise<unknown> = Promise.resolve();

/**
 * Locks a published article while it is edited, so that other editors get a warning. The lock ends when the article is
 * published again or the page closes.
 */
export function createEditLock(page: PublishPage) {
  const {feedId = '', operType} = page.props;
  let isHeld = false;

  function change(lockType: 'lock' | 'unlock') {
    const isWanted = lockType === 'lock';
    if (operType !== OperTypes.UPDATE || isHeld === isWanted) return;
    isHeld = isWanted;
    const {handleFeedLock} = page.props;
    lastCall = lastCall.then(() => outcome(handleFeedLock, {feedId, lockType}));
    if (isWanted) checkFeedEditStatus(page);
  }
  return {takeLock: () => change('lock'), giveLockBack: () => change('unlock')};
}
