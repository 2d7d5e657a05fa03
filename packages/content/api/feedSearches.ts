import {calling} from '@/packages/common/cloud/calls';
import type {AnswerOf} from '@/packages/common/contract';
import type {BankCategoryTags, FeedHit, TagRow} from '@/packages/common/contract/feedLists';
import type {Ptr} from '@/packages/common/contract/feedShapes';
import {
  array,
  byKey,
  choice,
  count,
  date,
  flag,
  id,
  maybe,
  need,
  object,
  oneOf,
  rowsOf,
  take,
  text,
  texts,
  words,
} from '@/packages/common/kinds';
import {rawUser} from '@/packages/user/api/rawUsers';
import {Feed} from '../model/records/feed/Feed';
import {distinctUsers, statusRow} from './parts';
import {groupHit} from './rawGroups';

const feedHits = array(
  object<FeedHit>({
    id: words,
    title: words,
    category: words,
    relatedActivity: maybe(object<Ptr>({objectId: words})),
    createdAt: date,
    creatorId: words,
    creatorName: words,
    creatorAvatar: text,
    creator: rawUser,
    readCount: count,
    likeDegree: count,
    totalCommentCount: count,
  }),
);

export const searchWithFeed = calling('wexaSearchArticles', hits => need(feedHits, hits));
export const searchWithGroup = calling('wexaSearchGroups', answer =>
  Array.isArray(answer) ? need(array(groupHit), answer) : {groups: need(array(groupHit), answer.groups)},
);

const applyStatuses = oneOf('approving', 'approved', 'rejected');

/** A user's feeds with how each stands in a group. */
export const searchUserFeedsForContribution = calling('wexaSearchUserFeedsForContribution', ({datas, totalCnt}) => {
  const rows = rowsOf(datas);
  return {
    feedList: rows.map(({feed}) => ({feed: Feed.fromCloudFuncResult(feed)})),
    userList: rows.map(({creator}) => creator),
    applyStatusList: rows.map(({feed, applyStatus}) => ({
      feedId: id.read(feed)!,
      applyStatus: applyStatuses.read(applyStatus),
    })),
    totalCnt: take(count, totalCnt),
  };
});

export const searchFeedsForHomeworkSubmit = calling('wexaSearchFeedsForHomeworkSubmit', ({datas, totalCnt}) => ({
  datas: rowsOf(datas).map(feed => ({feed: Feed.fromCloudFuncResult(feed)})),
  totalCnt: take(count, totalCnt),
}));

export const searchFeedsWithinGroup = calling('wexaSearchFeedsWithinGroup', ({statuses, totalCnt}) => {
  const rows = rowsOf(statuses);
  return {
    feedList: rows.map(statusRow),
    userList: distinctUsers(rows.map(({creator}) => creator)),
    statusIds: rows.flatMap(({status}) => id.read(status) ?? []),
    totalCnt: take(count, totalCnt),
  };
});

// the article library
type Category = AnswerOf<'wexaFetchFeedBankCategories'>[number];

const categories = array(object<Category>({type: words, name: words, coverImage: words}));
export const fetchFeedBankCategories = calling('wexaFetchFeedBankCategories', answer => need(categories, answer));

const tagRows = array(object<TagRow>({titleAlias: words, datas: texts}));
const plates = array(object<{plateName: string; datas: TagRow[]}>({plateName: words, datas: tagRows}));
const ofPlate = object<BankCategoryTags & {isPlate: true}>({
  type: words,
  name: words,
  isPlate: flag,
  datas: tagRows,
  subDatas: maybe(byKey(tagRows)),
});
const ofPlates = object<BankCategoryTags & {isPlate: false}>({type: words, name: words, isPlate: flag, datas: plates});

const categoryTags = array(choice<BankCategoryTags>(({isPlate}) => (isPlate ? ofPlate : ofPlates)));

export const fetchFeedBankCategoryTags = calling('wexaFetchFeedBankCategoryTags', answer => need(categoryTags, answer));
export const fetchBankCategoryFeeds = calling('wexaFetchBankCategoryFeeds');
