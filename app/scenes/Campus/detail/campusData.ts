import {anything, array, count, id, type Kind, maybe, object, text, words} from '@/packages/common/kinds';

/** An article of a ranking, as the backend answers it. */
export interface RankedArticle {
  feed?: any;
  creator?: any;
  metadata?: any;
}

interface AchvData {
  schoolInfo?: {schoolCode?: string; status?: string; abstUser?: string};
  /** HTML. */
  generalInfo: {data: {generalInfoContent: string}};
  recTeachers: {data: {teacher?: any; intro?: string}[]};
}

interface RankData {
  activeClassSite: {totalCnt: number; rankList: {group?: any}[]};
  rankByComment: RankedArticle[];
  rankByReadCount: RankedArticle[];
  rankByLikeDegree: RankedArticle[];
  newestArticle: RankedArticle[];
  activeMembs: {rankList: {userId?: string}[]};
}

/** What stands around the articles of a school. Its two parts come one after the other. */
export interface CampusData {
  achvData?: AchvData;
  rankData?: RankData;
}

export const achvData = object<AchvData>({
  schoolInfo: maybe(object({schoolCode: text, status: text, abstUser: id})),
  generalInfo: object({data: object({generalInfoContent: words})}),
  recTeachers: object({data: array(object({teacher: anything, intro: text}))}),
});

const articles = array(object<RankedArticle>({feed: anything, creator: anything, metadata: anything}));

export const rankData = object<RankData>({
  activeClassSite: object({totalCnt: count, rankList: array(object({group: anything}))}),
  rankByComment: articles,
  rankByReadCount: articles,
  rankByLikeDegree: articles,
  newestArticle: articles,
  activeMembs: object({rankList: array(object({userId: id}))}),
});

export const campusData: Kind<CampusData> = object<CampusData>({
  achvData: maybe(achvData),
  rankData: maybe(rankData),
});
