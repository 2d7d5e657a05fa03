import {createCloudCall} from '@/packages/common/cloud/calls';
import type {AnswerOf} from '@/packages/common/contract';
import type {BankCategoryTags, FoundArticle, TagRow} from '@/packages/common/contract/feedLists';
import type {Ptr} from '@/packages/common/contract/feedShapes';
import {
  array,
  count,
  dictionary,
  flag,
  id,
  object,
  oneOf,
  optional,
  parse,
  parseRequired,
  rowsOf,
  text,
  textOrEmpty,
  texts,
  timeOrEmpty,
  union,
} from '@/packages/common/schemas';
import {rawUser} from '@/packages/user/api/rawUsers';
import {Feed} from '../model/records/feed/Feed';
import {distinctUsers, parseStatusRow} from './parts';
import {groupHit} from './rawGroups';

const feedHits = array(
  object<FoundArticle>({
    id: textOrEmpty,
    title: textOrEmpty,
    category: textOrEmpty,
    relatedActivity: optional(object<Ptr>({objectId: textOrEmpty})),
    createdAt: timeOrEmpty,
    creatorId: textOrEmpty,
    creatorName: textOrEmpty,
    creatorAvatar: text,
    creator: rawUser,
    readCount: count,
    likeDegree: count,
    totalCommentCount: count,
  }),
);

export const searchWithFeed = createCloudCall('wexaSearchArticles', hits => parseRequired(feedHits, hits));
export const searchWithGroup = createCloudCall('wexaSearchGroups', answer =>
  Array.isArray(answer)
    ? parseRequired(array(groupHit), answer)
    : {groups: parseRequired(array(groupHit), answer.groups)},
);

const applyStatuses = oneOf('approving', 'approved', 'rejected');

/** Articles of a user. `applyStatusList` has the state of each in the group. */
export const searchUserFeedsForContribution = createCloudCall(
  'wexaSearchUserFeedsForContribution',
  ({datas, totalCnt}) => {
    const rows = rowsOf(datas);
    return {
      feedList: rows.map(({feed}) => ({feed: Feed.fromCloudFuncResult(feed)})),
      userList: rows.map(({creator}) => creator),
      applyStatusList: rows.map(({feed, applyStatus}) => ({
        feedId: id.read(feed)!,
        applyStatus: applyStatuses.read(applyStatus),
      })),
      totalCnt: parse(count, totalCnt),
    };
  },
);

export const searchFeedsForHomeworkSubmit = createCloudCall(
  'wexaSearchFeedsForHomeworkSubmit',
  ({datas, totalCnt}) => ({
    datas: rowsOf(datas).map(feed => ({feed: Feed.fromCloudFuncResult(feed)})),
    totalCnt: parse(count, totalCnt),
  }),
);

export const searchFeedsWithinGroup = createCloudCall('wexaSearchFeedsWithinGroup', ({statuses, totalCnt}) => {
  const rows = rowsOf(statuses);
  return {
    feedList: rows.map(parseStatusRow),
    userList: distinctUsers(rows.map(({creator}) => creator)),
    statusIds: rows.flatMap(({status}) => id.read(status) ?? []),
    totalCnt: parse(count, totalCnt),
  };
});

// `FeedBank` is the article library
type Category = AnswerOf<'wexaFetchFeedBankCategories'>[number];

const categories = array(object<Category>({type: textOrEmpty, name: textOrEmpty, coverImage: textOrEmpty}));
export const fetchFeedBankCategories = createCloudCall('wexaFetchFeedBankCategories', answer =>
  parseRequired(categories, answer),
);

const tagRows = array(object<TagRow>({titleAlias: textOrEmpty, datas: texts}));
const plates = array(object<{plateName: string; datas: TagRow[]}>({plateName: textOrEmpty, datas: tagRows}));
const singlePlate = object<BankCategoryTags & {isPlate: true}>({
  type: textOrEmpty,
  name: textOrEmpty,
  isPlate: flag,
  datas: tagRows,
  subDatas: optional(dictionary(tagRows)),
});
const severalPlates = object<BankCategoryTags & {isPlate: false}>({
  type: textOrEmpty,
  name: textOrEmpty,
  isPlate: flag,
  datas: plates,
});

const categoryTags = array(union<BankCategoryTags>(({isPlate}) => (isPlate ? singlePlate : severalPlates)));

export const fetchFeedBankCategoryTags = createCloudCall('wexaFetchFeedBankCategoryTags', answer =>
  parseRequired(categoryTags, answer),
);
export const fetchBankCategoryFeeds = createCloudCall('wexaFetchBankCategoryFeeds');
