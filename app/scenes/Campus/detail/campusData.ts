import {anything, array, count, id, object, optional, type Schema, text, textOrEmpty} from '@/packages/common/schemas';

/** An article in a ranking, as the backend returns it. */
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

/** The data of a school's page, except for its list of articles. `achvDataSchema` is loaded first, then `rankDataSchema`. */
export interface CampusData {
  achvData?: AchvData;
  rankData?: RankData;
}

export const achvDataSchema = object<AchvData>({
  schoolInfo: optional(object({schoolCode: text, status: text, abstUser: id})),
  generalInfo: object({data: object({generalInfoContent: textOrEmpty})}),
  recTeachers: object({data: array(object({teacher: anything, intro: text}))}),
});

const articles = array(object<RankedArticle>({feed: anything, creator: anything, metadata: anything}));

export const rankDataSchema = object<RankData>({
  activeClassSite: object({totalCnt: count, rankList: array(object({group: anything}))}),
  rankByComment: articles,
  rankByReadCount: articles,
  rankByLikeDegree: articles,
  newestArticle: articles,
  activeMembs: object({rankList: array(object({userId: id}))}),
});

export const campusDataSchema: Schema<CampusData> = object<CampusData>({
  achvData: optional(achvDataSchema),
  rankData: optional(rankDataSchema),
});
