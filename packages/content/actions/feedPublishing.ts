import {action, type PlainAction} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {withCacheClear} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import {isRefused} from '@/packages/common/contract/refusals';
import {generateUUID} from '@/packages/common/ids';
import {requireSameUser} from '@/packages/common/slices';
import {getUpdateActiveUserIntegralAction} from '@/packages/user/actions/users';
import {activeUserId} from '@/packages/user/selectors/session';
import * as api from '../api/feedPublishing';
import {sharedNameOf} from '../model/feed/drafts';
import {draftById, feedById} from '../model/feed/lookups';
import type {FeedFields} from '../model/records/feed/Feed';
import {isCommonOriginalFeed} from '../model/utils/contentUtils';
import {type ChosenTargets, fetchMergedTargets} from './contributionTargets';
import {backendIdsOf, type StoredFeedText, sendFeedDraft, storeFeedText} from './storedFeedTexts';
import {currentDraftId, draftOfWriter, enqueueCall, storeResponse, textIfChangedSince} from './textQueue';
import {effectiveWordCount, writingCountActions} from './writingCounts';

type PostParams = Omit<Parameters<typeof api.postFeed>[0], 'operType'> &
  Pick<ChosenTargets, 'knownTags'> & {
    /** The published article, if the caller has just fetched it. */
    newest?: Partial<FeedFields>;
  };
type Publish = ActionContext<PostParams>;
type Answer = Awaited<ReturnType<typeof api.postFeed>>;
type OperType = 'create' | 'update';

/** Stores an article on the device before it is sent. One-line posts are stored by their page. */
function storeText(work: Publish, operType: OperType) {
  const {params} = work;
  if (params.feedType !== 'article') return undefined;
  const isDraft = params.postType === 'fromDraft';
  const articleId = isDraft ? params.articleId : undefined;
  const isLocalFeed = !isDraft || params.isLocalFeed;
  return storeFeedText({...work, params: {...params, articleId, isLocalFeed}}, operType);
}

/**
 * Saves a new text as a draft first, so that it has a backend id: a retry after a lost response then can't publish it
 * twice.
 */
async function saveDraftFirst(work: Publish, kept: StoredFeedText) {
  if (backendIdsOf(work.getState(), currentDraftId(work.getState(), kept.textId)).feedId) return;
  try {
    await sendFeedDraft(work, kept, 'create');
  } catch (error: any) {
    // a backend that refuses the draft may still accept the article
    if (!isRefused(error)) throw error;
  }
  requireSameUser(work);
}

/**
 * Publishes a text after all earlier calls for the same text have ended. `countsOf` creates the actions that update
 * lists and counts after the response.
 */
function publish(work: Publish, operType: OperType, countsOf: (answer: Answer) => PlainAction[]): Promise<Answer> {
  const {getState, params, state} = work;
  const userId = activeUserId(state)!;
  const kept = storeText(work, operType);

  return enqueueCall(work, kept?.textId ?? generateUUID(), async () => {
    if (kept) await saveDraftFirst(work, kept);
    const feedId = currentDraftId(getState(), kept?.textId);
    const held = draftById(getState(), feedId);
    const sentAt = held.syncFlag ? held.updatedAt : kept?.sentAt;
    const draftArticleId = held.articleId;
    const saved = feedId ? backendIdsOf(getState(), feedId) : undefined;
    const {knownTags, newest, ...given} = params;
    const id = saved?.feedId ?? params.feedId;
    const {ctrbTags} =
      operType === 'update' && id ? await fetchMergedTargets(work, {...params, feedId: id}, newest) : params;
    const asked = {
      ...given,
      ctrbTags,
      name: kept && sharedNameOf(held),
      operType,
      feedId: id,
      articleId: saved?.articleId ?? params.articleId,
      isLocalFeed: saved ? !saved.feedId : params.isLocalFeed,
      ...(saved?.articleId && {postType: 'fromDraft' as const, isDraft: true}),
    };
    const answer = await api.postFeed(asked, () => requireSameUser(work));

    const own =
      operType === 'create'
        ? action('POST_FEED_SUCCESS', {...answer, draftArticleId, draftFeedId: feedId, userId})
        : action('UPDATE_FEED_SUCCESS', {...answer, draftArticleId, userId});
    const others = [...getUpdateActiveUserIntegralAction(state, answer.point), ...countsOf(answer)];
    storeResponse(work, [own, ...(kept ? endDraft(work, kept.textId, answer, sentAt) : [])], others);
    return answer;
  });
}

/** Deletes the draft of a published text. Changes made after the text was sent become a draft of the next version. */
function endDraft(work: Publish, textId: string, {feed, article: published}: Answer, sentAt?: number): PlainAction[] {
  const userId = activeUserId(work.state)!;
  const {draftId} = draftOfWriter(work.getState(), userId, textId)?.draft ?? {};
  const feedId = feed?.id ?? draftId;
  if (!draftId || !feedId) return [];
  const article = textIfChangedSince(work, userId, textId, sentAt);
  const baseVersion = {publishedId: published?.id};
  return [
    action('DELETE_LOCAL_DRAFT', {draftId, userId}),
    ...(article
      ? [
          action('UPDATE_LOCAL_FEED', {userId, feedId, article, operType: 'update', textId, baseVersion}),
          action('CREATE_LOCAL_DRAFT', {draftId: feedId, userId}),
        ]
      : []),
  ];
}

/** Raises the article count of each activity to which the article is contributed. */
const countInActivities = ({ctrbTags}: PostParams): PlainAction[] =>
  ctrbTags
    .map(tag => tag.split('_'))
    .filter(([kind]) => kind === 'activity')
    .map(([, groupId]) => action('UPDATE_ACTIVITY_INFO', {groupId, isUpdateCnt: true, isUpdateArticleCnt: true}));

export const postFeed = asyncAction(
  'postFeed',
  {reportsBy: 'callbacks', log: '发布文章失败：'},
  async (work: Publish) => {
    const {params, state} = work;
    const {privacy, wordCount} = params;
    const userId = activeUserId(state)!;
    const {
      feed,
      privacy: isPrivate,
      point,
      toastText,
    } = await publish(work, 'create', ({feed}) => {
      const isCounted = !privacy && feed && isCommonOriginalFeed(feed);
      return [
        ...countInActivities(params),
        ...(privacy && feed ? [action('ADD_PRIVACY_FEEDS', {feeds: [feed], userId})] : []),
        ...(isCounted ? writingCountActions(state, userId, {words: wordCount, feeds: 1}) : []),
      ];
    });
    return {feedId: feed?.id, privacy: isPrivate, point, toastText, activityId: feed?.relatedActivityId};
  },
);

export const updateFeed = asyncAction(
  'updateFeed',
  {reportsBy: 'callbacks', log: '更新文章失败：'},
  async (work: Publish) => {
    const {params, state} = work;
    const stored = feedById(state, params.feedId);
    const {feed, privacy, point} = await publish(work, 'update', () =>
      isCommonOriginalFeed(stored)
        ? writingCountActions(state, stored.creatorId, {words: params.wordCount - effectiveWordCount(stored)})
        : [],
    );
    return {feedId: feed?.id ?? params.feedId, privacy, point, activityId: feed?.relatedActivityId};
  },
);

type PrivacyParams = Pick<ParamsOf<'wexaUpdateFeed'>, 'feedId' | 'privacy'> & ChosenTargets & {tags?: string[]};

/** Makes a private article public without changing its text. */
export const updateFeedPrivacyStatus = asyncAction(
  'updateFeedPrivacyStatus',
  {reportsBy: 'callbacks', log: '更新文章私密状态失败：'},
  async (work: ActionContext<PrivacyParams>) => {
    const {dispatch, params, state} = work;
    const {feedId, privacy} = params;
    const {ctrbTags, tags} = await fetchMergedTargets(work, params);
    const attrs = {privacy, tags: params.tags ?? tags, ctrbTags, pubTime: new Date().toISOString()};
    const {point, toastText} = await api.updateFeedAttrs({feedId, ...attrs});
    dispatch(
      withCacheClear(
        ...getUpdateActiveUserIntegralAction(state, point),
        action('UPDATE_FEED_ATTRS_SUCCESS', {feedId, attrs}),
        action('CHANGE_FEED_PRIVATE_STATUS', {feedId, userId: activeUserId(state)!, privacy}),
      ),
    );
    return {point, toastText};
  },
);
