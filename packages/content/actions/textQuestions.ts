import {batchActions} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import {REFUSALS} from '@/packages/common/contract/refusals';
import {timeOf} from '@/packages/common/dateFormat';
import {activeUserId} from '@/packages/user/selectors/session';
import {fetchPrivacyFeeds, fetchUserDrafts, fetchUserFeeds, parseIncomingUserFeeds} from '../api/feedLists';
import {fetchFeedContentSimple, parseIncomingFeedContentSimple} from '../api/feedReading';
import {draftOf, findDraft, hereOf, wordsOf} from '../model/feed/drafts';
import type {TextThere} from '../model/feed/nextStep';
import type {Article} from '../model/records/feed/Article';
import type {FeedFields} from '../model/records/feed/Feed';
import type {DraftItem} from '../model/records/feed/FeedState';
import {storeDrafts} from './feedLists';
import {storeSaved} from './keptFeeds';
import {isForbidden} from './support';

type Question = Work<{textId: string; wanted?: 'draft' | 'article'}>;
type Published = NonNullable<TextThere['article']> & {feed: Partial<FeedFields>; currArticle: Article};

const GONE = [101, REFUSALS.feedDeleted];
const isGone = (error: any) => GONE.includes(Number(error?.code)) || isForbidden(error);

/** The published text of a feed; nothing when there is none, or no feed any more. */
async function publishedText({read}: Pick<Question, 'read'>, feedId: string): Promise<Published | undefined> {
  try {
    const answer = parseIncomingFeedContentSimple(await read(fetchFeedContentSimple, {feedId, noCache: true}));
    const {feed, currArticle} = answer;
    const {articleId: id} = feed;
    return id ? {id, words: wordsOf(currArticle), feed: {...feed, id: feedId}, currArticle} : undefined;
  } catch (error) {
    if (isGone(error)) return undefined;
    throw error;
  }
}

/** An article that was published before the backend had named it, and whose answer was lost. */
async function findPublished({read, state}: Question, words: string, isPrivate: boolean) {
  const asked = {userId: activeUserId(state)!, noCache: true, pagingMode: 'pageLoad'} as const;
  const feeds = isPrivate
    ? (await read(fetchPrivacyFeeds, asked)).feedList
    : parseIncomingUserFeeds(await read(fetchUserFeeds, {...asked, feedType: 'article'})).feedList.map(
        ({feed}) => feed,
      );
  for (const feed of feeds) {
    if (!feed?.id || (feed.title ?? '').trim() !== words.split('\n')[0]) continue;
    const found = await publishedText({read}, feed.id);
    if (found?.words === words) return found;
  }
  return undefined;
}

/**
 * Asks what the backend holds of a text, and lets its draft know: a copy that another device wrote is kept beside it, and
 * a first save whose answer was lost counts from now on.
 */
export const fetchTextThere = asyncAction(
  'fetchTextThere',
  {tells: 'valueOrRejection'},
  async (work: Question): Promise<TextThere & {article?: Published}> => {
    const {dispatch, getState, read, params, state} = work;
    const userId = activeUserId(getState())!;
    const asked = {userId, pagingMode: 'pageLoad'} as const;
    const answer = await read(fetchUserDrafts, asked);
    const {datas: drafts, totalCnt} = answer;
    const {feed} = getState();
    const draft = findDraft(feed.draftById, params.textId);
    if (!draft?.draftId) return {};
    const here = hereOf(feed, draft);
    const {sent, isNew} = here;
    const isSent = ({feed: other, article}: DraftItem) =>
      !draftOf(feed.draftById, other?.id) && wordsOf(article ?? {}) === sent?.words;
    const found = isNew ? sent && drafts.find(isSent) : drafts.find(({feed: other}) => other?.id === draft.draftId);
    if (found && isNew) {
      const isSame = sent?.words === here.words;
      storeSaved(work, {draft, answer: found, userId, sentAt: isSame ? draft.updatedAt : Number.NaN});
    }
    dispatch(batchActions(storeDrafts(answer, asked, state, getState())));
    if (found?.article) {
      const there = {words: wordsOf(found.article), savedAt: found.article.updatedAt};
      const article = params.wanted === 'article' && !isNew ? await publishedText(work, draft.draftId) : undefined;
      return {draft: there, article};
    }
    if (isNew) {
      const isPrivate = feed.feedById.get(draft.feedId ?? '')?.privacy === true;
      return {article: sent?.as === 'article' ? await findPublished(work, sent.words, isPrivate) : undefined};
    }
    const last = drafts[drafts.length - 1]?.article?.updatedAt;
    // the list is longer, and what was saved so long ago stands further down
    const isBelow = drafts.length < totalCnt && timeOf(draft.savedAt) <= timeOf(last);
    return {
      draft: isBelow ? {words: here.words, savedAt: draft.savedAt} : undefined,
      article: await publishedText(work, draft.draftId),
    };
  },
);
