import {openActionSheetWith} from '@/app/components/menus/actionSheet';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {withLoadingOverlay} from '@/app/components/overlays/withLoadingOverlay';
import {PLATE} from '@/app/constants/GroupTypes';
import {currentScene, open, popIfShowing} from '@/app/router';
import {collectStatDatas} from '@/app/services/analytics';
import type {DateInput} from '@/app/services/times';
import type {ParamsOf} from '@/packages/common/contract';
import {RECOMMENDED_STATUS_TYPE} from '@/packages/common/contract/contributions';
import type {ActionParams} from '@/packages/common/params';
import {plain} from '@/packages/common/plain';
import type {GroupFields} from '@/packages/content/model/records/group/Group';
import type {Author} from '../parts/AuthorView';
import {runWithToast} from '../runWithToast';
import type {ArticleCellProps} from './ArticleFrame';

type Operation<P> = (params: ActionParams<P>) => any;

interface ArticleInGroup {
  feedId: string;
  groupId: string;
}

type ListGroup = Partial<Pick<GroupFields, 'id' | 'subType' | 'abstUser'>>;

declare module '@/app/components/lists/cell' {
  interface CellOperations {
    contributionIntoRecommendation?: Operation<ArticleInGroup & {group?: ListGroup; abstUser?: string}>;
    checkFeedIsRecommendedIntoGroup?: Operation<ArticleInGroup>;
    deleteContributionByFeedId?: Operation<
      ArticleInGroup & {
        inboxType: 'groupRecommendation' | 'default';
        disableNotification?: boolean;
        statusId?: string;
        metadataId?: string;
      }
    >;
    fetchRecommendDatas?: Operation<ParamsOf<'wexaFetchRecommendDatas'>>;
    stickFeed?: Operation<ArticleInGroup & {type?: string}>;
    unStickFeed?: Operation<ArticleInGroup & {stickUserId: string}>;
  }

  interface PassedProps {
    group?: ListGroup;
    /** Which of the group's lists this is, for instance "GROUP_RECOMMENDATION". */
    type?: string;
    /** True for everybody who may manage the group, whatever their role. */
    isGroupAdmin?: boolean;
    isGroupOwner?: boolean;
    isSysAdmin?: boolean;
  }
}

export interface GroupArticle extends ArticleCellProps {
  pubTime?: DateInput;
  createdAt?: DateInput;
  /** The author's name in the group. */
  penName?: string;
  metadata?: {id?: string; statusType?: string; recommendMsg?: string; markup?: number; score?: number};
  metadataId?: string;
  statusId?: string;
  isSticked?: boolean;
  stickUserId?: string;
}

export const timeOf = ({pubTime, createdAt, feed}: GroupArticle) => pubTime || createdAt || feed?.pubTime;

export const isRecommended = ({metadata}: GroupArticle) =>
  Boolean(metadata?.statusType?.split(',').includes(RECOMMENDED_STATUS_TYPE));

interface AuthorSeen extends Pick<GroupArticle, 'creator' | 'penName'> {
  config?: {activeUserId?: string};
  passedProps?: {isGroupAdmin?: boolean; isSysAdmin?: boolean};
}

/** Returns the author, with the pen name as nickname if the signed-in user is the author or manages the group. */
export function authorInGroup({creator, penName, config, passedProps}: AuthorSeen): Author {
  const author: Author = plain(creator) ?? {};
  const isSelf = Boolean(author.id) && author.id === config?.activeUserId;
  const isKnown = isSelf || passedProps?.isGroupAdmin || passedProps?.isSysAdmin;
  return isKnown && penName ? {...author, nickname: penName} : author;
}

export const articleAndGroupIds = ({feed, feedId, passedProps}: GroupArticle): ArticleInGroup => ({
  feedId: feed?.id ?? feedId ?? '',
  groupId: passedProps?.groupId ?? passedProps?.group?.id ?? '',
});

const reportInPlate = ({passedProps}: GroupArticle, event: string) => {
  if (passedProps?.group?.subType === PLATE) collectStatDatas({event, code: 0});
};

/** Closes the recommendation form, unless the user has already left it. */
export const closeRecommendForm = (_message: unknown, sceneId: string) => void popIfShowing(sceneId);

const closeLater = (_message: unknown, sceneId: string) => setTimeout(popIfShowing, 1000, sceneId);

function openRecommendForm(row: GroupArticle, fields: object) {
  const {operations, metadataId, statusId, passedProps} = row;
  open('RECOMMEND_FORM', {
    recommendMsg: '',
    ...articleAndGroupIds(row),
    group: passedProps?.group,
    abstUser: passedProps?.group?.abstUser,
    metadataId,
    statusId,
    contributionIntoRecommendation: operations?.contributionIntoRecommendation,
    fetchRecommendsWhenPostSucceed: closeLater,
    ...fields,
  });
}

/** Opens the recommendation form if the backend allows it, or else shows the reason. */
export async function openRecommendFormIfAllowed(row: GroupArticle, fields: object = {}, onFailed?: () => unknown) {
  reportInPlate(row, '版块-点击推荐');
  const scene = currentScene()?.id;
  try {
    // covers the page, so that no other article can be chosen meanwhile: the form doesn't show which article it is for
    const answer = await withLoadingOverlay(
      Promise.resolve(row.operations?.checkFeedIsRecommendedIntoGroup?.(articleAndGroupIds(row))),
    );
    // the form must not open over another page that the user has opened meanwhile
    if (currentScene()?.id !== scene) return;
    if (answer?.code === 0) openRecommendForm(row, fields);
    else showToast({text: answer?.msg});
  } catch {
    // no toast: the operation has already logged the error
    onFailed?.();
  }
}

export const editRecommendation = (row: GroupArticle, fields: object = {}) =>
  openRecommendForm(row, {recommendMsg: row.metadata?.recommendMsg, operation: 'update', ...fields});

const withdrawn = {success: '成功取消推荐', failure: '删除失败'};

export const withdrawRecommendation = (row: GroupArticle, texts = withdrawn) =>
  showDialog({
    headerText: '提示',
    bodyText: '确定不再推荐该文章吗?',
    onConfirm: () => {
      const {statusId, metadataId, operations} = row;
      const entry = {inboxType: 'groupRecommendation', disableNotification: true, statusId, metadataId} as const;
      runWithToast(operations?.deleteContributionByFeedId, {...entry, ...articleAndGroupIds(row)}, texts);
    },
  });

export const removeFromGroup = (row: GroupArticle, bodyText: string, what: '移除' | '删除' = '移除') =>
  showDialog({
    headerText: '提示',
    bodyText,
    onConfirm: () => {
      reportInPlate(row, '版块-点击移除');
      const params = {inboxType: 'default', ...articleAndGroupIds(row)} as const;
      const texts = {success: `${what}成功`, failure: `${what}失败`};
      runWithToast(row.operations?.deleteContributionByFeedId, params, texts);
    },
  });

function stick(row: GroupArticle) {
  reportInPlate(row, '版块-点击置顶');
  const params = {...articleAndGroupIds(row), type: row.passedProps?.type};
  runWithToast(row.operations?.stickFeed, params, {success: '置顶成功', failure: '置顶失败'});
}

function unstick(row: GroupArticle) {
  const {stickUserId, operations} = row;
  if (!stickUserId) return;
  const texts = {success: '取消置顶成功', failure: '取消置顶失败'};
  runWithToast(operations?.unStickFeed, {...articleAndGroupIds(row), stickUserId}, texts);
}

type Entry = [text: string, press: (row: GroupArticle) => unknown];

export const stickMenuEntry = ({isSticked}: GroupArticle): Entry =>
  isSticked ? ['取消置顶', unstick] : ['置顶文章', stick];

export const handlerIfManager = ({passedProps}: GroupArticle, openSheet: () => void) =>
  passedProps?.isGroupAdmin || passedProps?.isGroupOwner ? openSheet : undefined;

export function openManagerSheet(row: GroupArticle, entries: Entry[]) {
  reportInPlate(row, '版块-长按文章');
  openActionSheetWith(entries.map(([text, press]) => [text, () => press(row)] as const));
}
