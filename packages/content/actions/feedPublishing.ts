import {action, type PlainAction} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import {changed} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import {isRefused} from '@/packages/common/contract/refusals';
import {generateUUID} from '@/packages/common/ids';
import {requireSender} from '@/packages/common/slices';
import {getUpdateActiveUserIntegralAction} from '@/packages/user/actions/users';
import {activeUserId} from '@/packages/user/selectors/session';
import * as api from '../api/feedPublishing';
import {nameOf} from '../model/feed/drafts';
import {draftById, feedById} from '../model/feed/lookups';
import type {FeedFields} from '../model/records/feed/Feed';
import {isCommonOriginalFeed} from '../model/utils/contentUtils';
import {type KeptFeed, keepFeedText, savedIds, sendFeedDraft} from './keptFeeds';
import {askPlaces, type Chosen} from './places';
import {currentId, inTurn, storeAnswer, writersDraft, writtenSince} from './textTurns';
import {countedWords, countWriting} from './writingCounts';

type PostParams = Omit<Parameters<typeof api.postFeed>[0], 'operType'> &
  Pick<Chosen, 'knownTags'> & {
    /** The published article, if the backend was just asked for it. */
    newest?: Partial<FeedFields>;
  };
type Publish = Work<PostParams>;
type Answer = Awaited<ReturnType<typeof api.postFeed>>;
type OperType = 'create' | 'update';

/** An article is kept on the device first. A line is kept by the page that it is written on. */
function keepText(work: Publish, operType: OperType) {
  const {params} = work;
  if (params.feedType !== 'article') return undefined;
  const isDraft = params.postType === 'fromDraft';
  const articleId = isDraft ? params.articleId : undefined;
  const isLocalFeed = !isDraft || params.isLocalFeed;
  return keepFeedText({...work, params: {...params, articleId, isLocalFeed}}, operType);
}

/** Under an id that the backend gave, a text that is sent again after a lost answer doesn't become a second article. */
async function makeKnown(work: Publish, kept: KeptFeed) {
  if (savedIds(work.getState(), currentId(work.getState(), kept.textId)).feedId) return;
  try {
    await sendFeedDraft(work, kept, 'create');
  } catch (error: any) {
    // a backend that takes no such draft may still publish the text
    if (!isRefused(error)) throw error;
  }
  requireSender(work);
}

/** Sends a text when no other call for it is under way. `countsOf` tells what else the answer changes. */
function publish(work: Publish, operType: OperType, countsOf: (answer: Answer) => PlainAction[]): Promise<Answer> {
  const {getState, params, state} = work;
  const userId = activeUserId(state)!;
  const kept = keepText(work, operType);

  return inTurn(work, kept?.textId ?? generateUUID(), async () => {
    if (kept) await makeKnown(work, kept);
    const feedId = currentId(getState(), kept?.textId);
    const held = draftById(getState(), feedId);
    const sentAt = held.syncFlag ? held.updatedAt : kept?.sentAt;
    const draftArticleId = held.articleId;
    const saved = feedId ? savedIds(getState(), feedId) : undefined;
    const {knownTags, newest, ...given} = params;
    const id = saved?.feedId ?? params.feedId;
    const {ctrbTags} = operType === 'update' && id ? await askPlaces(work, {...params, feedId: id}, newest) : params;
    const asked = {
      ...given,
      ctrbTags,
      name: kept && nameOf(held),
      operType,
      feedId: id,
      articleId: saved?.articleId ?? params.articleId,
      isLocalFeed: saved ? !saved.feedId : params.isLocalFeed,
      ...(saved?.articleId && {postType: 'fromDraft' as const, isDraft: true}),
    };
    const answer = await api.postFeed(asked, () => requireSender(work));

    const own =
      operType === 'create'
        ? action('POST_FEED_SUCCESS', {...answer, draftArticleId, draftFeedId: feedId, userId})
        : action('UPDATE_FEED_SUCCESS', {...answer, draftArticleId, userId});
    const others = [...getUpdateActiveUserIntegralAction(state, answer.point), ...countsOf(answer)];
    storeAnswer(work, [own, ...(kept ? endDraft(work, kept.textId, answer, sentAt) : [])], others);
    return answer;
  });
}

/** The draft is done; what its writer added since it was sent begins the next version. */
function endDraft(work: Publish, textId: string, {feed, article: published}: Answer, sentAt?: number): PlainAction[] {
  const userId = activeUserId(work.state)!;
  const {draftId} = writersDraft(work.getState(), userId, textId)?.draft ?? {};
  const feedId = feed?.id ?? draftId;
  if (!draftId || !feedId) return [];
  const article = writtenSince(work, userId, textId, sentAt);
  const basis = {publishedId: published?.id};
  return [
    action('DELETE_LOCAL_DRAFT', {draftId, userId}),
    ...(article
      ? [
          action('UPDATE_LOCAL_FEED', {userId, feedId, article, operType: 'update', textId, basis}),
          action('CREATE_LOCAL_DRAFT', {draftId: feedId, userId}),
        ]
      : []),
  ];
}

/** One more article for each activity that it was written for. */
const countInActivities = ({ctrbTags}: PostParams): PlainAction[] =>
  ctrbTags
    .map(tag => tag.split('_'))
    .filter(([kind]) => kind === 'activity')
    .map(([, groupId]) => action('UPDATE_ACTIVITY_INFO', {groupId, isUpdateCnt: true, isUpdateArticleCnt: true}));

export const postFeed = asyncAction('postFeed', {tells: 'callbacks', log: '发布文章失败：'}, async (work: Publish) => {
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
      ...(isCounted ? countWriting(state, userId, {words: wordCount, feeds: 1}) : []),
    ];
  });
  return {feedId: feed?.id, privacy: isPrivate, point, toastText, activityId: feed?.relatedActivityId};
});

export const updateFeed = asyncAction(
  'updateFeed',
  {tells: 'callbacks', log: '更新文章失败：'},
  async (work: Publish) => {
    const {params, state} = work;
    const stored = feedById(state, params.feedId);
    const {feed, privacy, point} = await publish(work, 'update', () =>
      isCommonOriginalFeed(stored)
        ? countWriting(state, stored.creatorId, {words: params.wordCount - countedWords(stored)})
        : [],
    );
    return {feedId: feed?.id ?? params.feedId, privacy, point, activityId: feed?.relatedActivityId};
  },
);

type PrivacyParams = Pick<ParamsOf<'wexaUpdateFeed'>, 'feedId' | 'privacy'> & Chosen & {tags?: string[]};

/** Makes a private article public, as it stands. */
export const updateFeedPrivacyStatus = asyncAction(
  'updateFeedPrivacyStatus',
  {tells: 'callbacks', log: '更新文章私密状态失败：'},
  async (work: Work<PrivacyParams>) => {
    const {dispatch, params, state} = work;
    const {feedId, privacy} = params;
    const {ctrbTags, tags} = await askPlaces(work, params);
    const attrs = {privacy, tags: params.tags ?? tags, ctrbTags, pubTime: new Date().toISOString()};
    const {point, toastText} = await api.updateFeedAttrs({feedId, ...attrs});
    dispatch(
      changed(
        ...getUpdateActiveUserIntegralAction(state, point),
        action('UPDATE_FEED_ATTRS_SUCCESS', {feedId, attrs}),
        action('CHANGE_FEED_PRIVATE_STATUS', {feedId, userId: activeUserId(state)!, privacy}),
      ),
    );
    return {point, toastText};
  },
);
