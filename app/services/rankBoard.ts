import {array, count, isObject, object, parse, type Schema, textOrEmpty} from '@/packages/common/schemas';
import {type ParsedRow, parseListRows} from '@/packages/content/api/contentLists';
import {Star, type StarFields} from '@/packages/user/records/Star';
import {UserDetail, type UserDetailFields} from '@/packages/user/records/UserDetail';
import {UserInfo, type UserInfoFields} from '@/packages/user/records/UserInfo';

/** A row in the list of star authors, or in the list of past ones. */
export interface StarAuthor {
  starInfo?: Partial<StarFields>;
  starUserInfo?: Partial<UserInfoFields>;
  starUserDetailInfo?: Partial<UserDetailFields>;
}

export interface HotColumn {
  objectId: string;
  name: string;
  coverImage: string;
  desc: string;
  subType: string;
  articCnt: number;
  followerCount: number;
}

/** The rows of each section of the ranking board, by the `key` of its entry in `RankBoardConfig`. */
export interface RankBoard {
  wexaStar: StarAuthor[];
  rankByCommentCount: ParsedRow[];
  rankByReadCount: ParsedRow[];
  rankByLikeDegree: ParsedRow[];
  rankByStarCount: ParsedRow[];
  activeAuthors: ParsedRow[];
  popularAuthors: ParsedRow[];
  reviewRankList: ParsedRow[];
  commentRankList: ParsedRow[];
  hotColumn: HotColumn[];
}

const rows = (given: unknown, idOf: (row: ParsedRow) => string | undefined) =>
  (Array.isArray(given) ? parseListRows(given) : []).filter(idOf);
const articles = (given: unknown) => rows(given, ({feed}) => feed?.id);
const authors = (given: unknown) => rows(given, ({userId}) => userId);

const star: Schema<StarAuthor | undefined> = {
  read: value =>
    isObject(value)
      ? {
          starInfo: Star.parseAsPureObject(value.star as object),
          starUserInfo: UserInfo.parseAsPureObject(value.userInfo as object),
          starUserDetailInfo: UserDetail.parseAsPureObject(value.userDetailInfo as object),
        }
      : undefined,
  defaultValue: undefined,
};

const column = object<HotColumn>({
  objectId: textOrEmpty,
  name: textOrEmpty,
  coverImage: textOrEmpty,
  desc: textOrEmpty,
  subType: textOrEmpty,
  articCnt: count,
  followerCount: count,
});

export function readRankBoard(data: {[key: string]: unknown}): RankBoard {
  return {
    wexaStar: parse(array(star), data.wexaStar),
    rankByCommentCount: articles(data.rankByCommentCount),
    rankByReadCount: articles(data.rankByReadCount),
    rankByLikeDegree: articles(data.rankByLikeDegree),
    rankByStarCount: articles(data.rankByStarCount),
    activeAuthors: authors(data.activeAuthors),
    popularAuthors: authors(data.popularAuthors),
    reviewRankList: rows(data.reviewRankList, ({reviewId}) => reviewId),
    commentRankList: rows(data.commentRankList, ({commentId}) => commentId),
    hotColumn: parse(array(column), data.hotColumn),
  };
}
