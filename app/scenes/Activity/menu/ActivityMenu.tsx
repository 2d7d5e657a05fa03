import {useRef} from 'react';
import {failureText} from '@/app/cells/runWithToast';
import {PopupMenu} from '@/app/components/menus/PopupMenu';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {useShareResults} from '@/app/components/share/ShareService';
import {sharePage} from '@/app/components/share/sharePage';
import {open} from '@/app/router';
import {ifSameUser} from '@/app/services/currentStore';
import {decodeEntities} from '@/app/services/HtmlTextUtils';
import {outcome} from '@/packages/common/outcome';
import {isGroupGone} from '@/packages/content/actions/groupSupport';
import {editPublished} from '../../Common/editPublished';
import type {ActivityDetail, ActivityDetailProps} from '../detail/activityDetailProps';
import {ActivityDeleteDialogBody, hasUserContent, type UserContentCounts} from './ActivityDeleteDialogBody';
import type {ActivityMenuItem} from './ActivityMenus';

type Announcement = NonNullable<ActivityDetail['relatedFeed']>;

interface ActivityMenuProps
  extends Pick<Announcement, 'cover' | 'abstract' | 'title' | 'isGlobal' | 'ctrbTags' | 'commentCount'>,
    Pick<ActivityDetailProps, 'activeUserId' | 'fetchActivityInfo'>,
    Pick<ActivityDetailProps, 'deleteActivity' | 'deleteActivityRelatedFeed'>,
    Pick<ActivityDetail, 'activityType' | 'creator'> {
  groupId: string;
  /** The feed that announces the activity. */
  feedId: string;
  articleCount?: number;
  isShow: boolean;
  menus: ActivityMenuItem[];
  onClose: () => void;
  /** Called before a request, such as a deletion. Returns false while another one is running. */
  handleSubmitting: () => boolean;
  /** Called when the request has ended, even if it failed. */
  deleteCallback: () => void;
  /** Called when the whole activity has been deleted. */
  onDeleted: () => void;
}

export function ActivityMenu(props: ActivityMenuProps) {
  const {groupId, feedId, isShow, menus, onClose} = props;
  useShareResults();
  const remove = useDeletions(props);

  const acts: Record<ActivityMenuItem['type'], () => unknown> = {
    editActivity: () => edit(props),
    deleteActivity: remove.ask,
    destoryActivity: remove.askToDestroy,
    submissionManager() {
      const {isGlobal, ctrbTags, activityType} = props;
      open('ACTIVITY_CONFIGURATION', {source: 'submissionManager', feedId, isGlobal, ctrbTags, activityType});
    },
    shareActivity() {
      const {title, abstract, cover: picture} = props;
      sharePage({shareUrl: `/activity/${groupId}`, title, text: decodeEntities(abstract), picture});
    },
  };
  return (
    <PopupMenu
      isShow={isShow}
      onClose={onClose}
      menus={menus.map((item, index) => ({
        ...item,
        isLastIndex: index === menus.length - 1,
        clickEvent: () => void acts[item.type](),
      }))}
    />
  );
}

/** The editor replaces this page, and opens it again after publishing. */
const edit = ({groupId, feedId, activityType, creator}: ActivityMenuProps) =>
  editPublished(feedId, {type: 'replace', source: 'editActivity', groupId, activityType, feedCreator: creator});

function useDeletions(props: ActivityMenuProps) {
  const {groupId, feedId, activeUserId: userId, articleCount, commentCount, handleSubmitting, deleteCallback} = props;
  /**
   * Whether to delete the timeline entries, too. Only the dialog of `ask` offers this choice; `askToDestroy` repeats
   * the last one.
   */
  const isSelect = useRef(false);

  const run = async (deletion: typeof props.deleteActivity | typeof props.deleteActivityRelatedFeed) => {
    if (!handleSubmitting()) return false;
    const result = await outcome(deletion, {groupId, feedId, userId, deleteTimelineFlag: isSelect.current});
    deleteCallback();
    if (!result.ok) showToast({text: failureText(result.error, '删除失败')});
    return result.ok;
  };
  const removeText = () => run(props.deleteActivityRelatedFeed);
  const removeAll = async () => {
    if (await run(props.deleteActivity)) props.onDeleted();
  };

  /** Loads the counts again before deleting: new articles and comments of other users must not be deleted. */
  const checkAndRemove = async () => {
    if (!handleSubmitting()) return;
    const params = {groupId, userId, includeMyContributeCnt: Boolean(userId), noCache: true};
    const result = await ifSameUser(outcome(props.fetchActivityInfo, params));
    deleteCallback();
    if (!result) return;
    if (!result.ok && !isGroupGone(result.error)) return showToast({text: '删除失败'});
    return result.ok && result.value && hasUserContent(result.value) ? ask(result.value) : removeAll();
  };

  function ask(counts: UserContentCounts) {
    const selectCallback = (isChosen: boolean) => {
      isSelect.current = isChosen;
    };
    selectCallback(false);
    showDialog({
      headerText: '小提示',
      bodyView: () => <ActivityDeleteDialogBody {...counts} selectCallback={selectCallback} />,
      onConfirm: hasUserContent(counts) ? removeText : checkAndRemove,
    });
  }

  return {
    ask: () => ask({articleCount, commentCount}),
    askToDestroy: () =>
      showDialog({
        headerText: '小提示',
        bodyText: '此操作会删除整个活动\n将不会保留投稿及留言\n且无法找回请慎重操作',
        confirmText: '确认删除',
        onConfirm: removeAll,
      }),
  };
}
