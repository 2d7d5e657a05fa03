import {openActionSheet} from '@/app/components/menus/actionSheet';
import {showToast} from '@/app/components/overlays/Toast';
import type {TouchButtonHandle} from '@/app/components/TouchButton';
import {
  ACTIVITY,
  CAMPUS,
  CLASS_SITE,
  EVENT,
  isActivity,
  isPlate,
  PLATE,
  SPECIAL_COLUMN,
} from '@/app/constants/GroupTypes';
import {osName} from '@/app/platform/os';
import {open} from '@/app/router';
import {collectStatDatas, sendAnalysisEvent} from '@/app/services/analytics';
import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import {getOwnValue} from '@/packages/common/getOwnValue';
import {outcome} from '@/packages/common/outcome';
import type {GroupPageProps} from '../groupPage';
import {applyToClass} from './applyToClass';
import {openEditorForGroup} from './openEditorForGroup';
import type {JoinApplication} from './useJoinApplication';

export interface OperationProps extends GroupPageProps {
  group: GroupPageProps['site'];
  /** Opens the form for a new set of homework (corpus). */
  handleAddCorpus?: () => void;
  /** Used instead of the group's name when the user writes an article for the group. */
  plateName?: string;
}

const contributeListTitles: Record<GroupSubType, string> = {
  [PLATE]: '投稿到版块',
  [SPECIAL_COLUMN]: '投稿到专栏',
  [CLASS_SITE]: '投稿到班级',
  [CAMPUS]: '投稿',
  [ACTIVITY]: '投稿',
  [EVENT]: '投稿',
};

function getContrubuteAnaPayload(kind: string) {
  if (isPlate(kind)) return {code: 30106, event: '版块详情-已有文章投稿'};
  if (isActivity(kind)) return {code: 30505, event: '热点详情-已有文章投稿'};
  return kind === SPECIAL_COLUMN ? {code: 30305, event: '专栏详情-已有文章投稿'} : undefined;
}

export const getContributeListTitle = (kind?: string) => getOwnValue(contributeListTitles, kind) ?? '投稿';

/** Whether the user may contribute. Columns of a plate accept only their admins and users with an editor role. */
export function mayContribute({group, isGroupAdmin, userEditRole}: OperationProps): boolean {
  if (isGroupAdmin) return true;
  if (group.status !== 'recognized') return false;
  return group.columnType !== 'plateRelative' || Boolean(userEditRole && userEditRole !== 'Level0');
}

/** Returns the handlers of the buttons on a group's page: follow, join, contribute. */
export function GroupOperations(props: OperationProps, application: JoinApplication) {
  const {group, isUserLogined} = props;
  const kind = group.subType || props.groupType || '';
  const groupId = group.id || props.groupId;
  const isClassSite = kind === CLASS_SITE;

  /** Follows or unfollows the group. Returns true after success. */
  async function handleFollowThisGroup(button: TouchButtonHandle): Promise<boolean | undefined> {
    if (!isUserLogined) return void open('LOGIN_VIEW');
    if (!props.hasFollowed && !props.isGroupOwner) return follow(button);
    if (props.userGroupIds?.includes(groupId)) return void showToast({text: '你是该专栏的编辑喔！'});
    button.handleLoading(true);
    const {ok} = await outcome(props.unfollowGroup, {platform: osName, groupId});
    button.handleLoading(false);
    if (ok) showToast({text: '取消关注成功', type: 'success'});
    return ok;
  }

  async function follow(button: TouchButtonHandle) {
    button.handleLoading(true);
    const answer = await outcome(props.followGroup, {platform: osName, groupId});
    button.handleLoading(false);
    if (!answer.ok) return false;
    const point = answer.value?.point ?? 0;
    showToast({text: point > 0 ? `关注成功！积分+${point}` : '关注成功', type: 'success'});
    return true;
  }

  async function handleJoinClassSite() {
    if (props.isGroupMember || !application.begin()) return;
    application.end(await applyToClass(props.submitApply, groupId));
  }

  function enterContriView() {
    const given = {...props, title: getContributeListTitle(kind)};
    if (isClassSite) {
      collectStatDatas({event: '班级-点击选择作品'});
      open('SUBMIT_HOMEWORK_VIEW', given);
      return;
    }
    open('GROUP_CONTRIBUTE_VIEW', given);
    const payload = getContrubuteAnaPayload(kind);
    if (payload) sendAnalysisEvent({event: payload.event, attr: {code: payload.code}}, () => undefined);
  }

  const writeArticleDirectly = () =>
    openEditorForGroup(props, {kind, id: groupId, name: props.plateName || group.name || ''});

  const getActionSheetPayload = (isJoining: boolean) =>
    isJoining
      ? {
          buttonTexts: ['申请加入', '邀请码加入', '取消'],
          buttonClicks: [handleJoinClassSite, () => open('INVITE_CODE')],
        }
      : {buttonTexts: ['选择作品', '发布文章', '取消'], buttonClicks: [enterContriView, writeArticleDirectly]};

  function showActionSheet(isJoining: boolean) {
    const {buttonTexts, buttonClicks} = getActionSheetPayload(isJoining);
    openActionSheet(buttonTexts, buttonClicks);
  }

  return {
    handleFollowThisGroup,
    handleJoinClassSite,
    handleChooseClassJoinOperation: () => (isUserLogined ? showActionSheet(isClassSite) : open('LOGIN_VIEW')),
    /** Lets the user choose an article or write a new one. */
    showContributeSheet: () => showActionSheet(false),
    handleToContribute() {
      if (!isUserLogined) return open('LOGIN_VIEW');
      if (!isClassSite && !mayContribute(props)) return showToast({text: '该专栏不支持投稿'});
      showActionSheet(false);
    },
  };
}
