/**
 * Where the user came from: the page (`source`) and the list on this page (`subSource`). `objectId` is the id of the
 * object that the page shows, or of the opened object.
 */
export interface Attribution {
  source?: string;
  subSource?: string;
  objectId?: string;
}

// Each entry has the number of a source and the names of its lists. A list's number is its position, counted from 1.
// "|" separates two names of the same list, "-" stands for an unused number.
type Sources = Record<string, [code: number, lists?: string]>;

const liked = 'rankByLikeCount|rankByLikeDegree';
const rankings =
  'excellentStudent excellentTeacher lastPublished lastUpdated rankByStarCount rankByCommentCount rankByReadCount';
const columnLists = 'recommend lastUpdated lastPublished weeklyHot allHot';
const schoolLists = `banner recommend lastPublished rankByCommentCount rankByReadCount ${liked}`;
const classLists = 'topicCorpus weeklyCorpus recommend lastUpdated lastPublished weeklyHot allHot';
const homeworkLists = 'publishWork homeWork homeworkApproval noticeManage';
const timelineLists = 'home detail repost';

const feed: Sources = {
  dailyReport: [1],
  mine: [2, 'public privacy fav homeworkFeed'],
  banner: [3],
  ranking: [4, `${rankings} rankByLikeDegree rankReview rankComment rankByFavCount`],
  userDetail: [5, 'article review comment privacyFeed favFeed personalTimeline'],
  plateDetail: [6, 'recommend lastPublished weeklyHot allHot lastUpdated rankByCommentCount rankByReadCount'],
  columnDetail: [7, columnLists],
  schoolDetail: [8, schoolLists],
  classSiteDetail: [9, `${classLists} ${homeworkLists} rankByCommentCount rankByReadCount`],
  activityDetail: [10],
  feedDetail: [11],
  tagDetail: [12],
  follow: [13, 'column user favFeed'],
  message: [14],
  searchResult: [15],
  approveCenter: [16, 'plate column'],
  timeline: [17, timelineLists],
  find: [18, 'plate'],
};

const user: Sources = {
  dailyReport: [1],
  mine: [2],
  banner: [3],
  ranking: [
    4,
    `${rankings} ${liked} rankReview rankComment wexaStar activeUser popularUser rankIntegral rankByFavCount`,
  ],
  userDetail: [5, 'followee follower review comment privacyFeed favFeed personalTimeline'],
  plateDetail: [6, 'recommend lastPublished weeklyHot allHot moderator lastUpdated rankByCommentCount rankByReadCount'],
  columnDetail: [7, `${columnLists} columnEditor`],
  schoolDetail: [8, `${schoolLists} schoolStar recommendTeacher disscussArea`],
  classSiteDetail: [
    9,
    `${classLists} - classStar classAdmins classMembers discussArea memberManage memberApprove ${homeworkLists} rankByCommentCount rankByReadCount`,
  ],
  activityDetail: [10],
  feedDetail: [11, 'author editRecord gift review comment'],
  tagDetail: [12],
  follow: [13, 'column user favFeed'],
  message: [14],
  searchResult: [15],
  approveCenter: [16, 'plate column'],
  addFollow: [17, 'activeUser popularUser'],
  schoolSquare: [18, 'activeTeacher'],
  timeline: [19, timelineLists],
  find: [20, 'plate'],
};

const plate: Sources = {
  dailyReport: [1],
  find: [2],
  home: [3, 'recommendPlate allPlate'],
  plateDetail: [4],
  feedDetail: [5],
  tagDetail: [6],
  message: [7],
  approveCenter: [8],
  timeline: [9, timelineLists],
  userDetail: [10, 'personalTimeline'],
};

const column: Sources = {
  dailyReport: [1],
  find: [2, 'recommendColumn lastestColumn hotColumn'],
  mineColumn: [3],
  homeRecColumn: [4],
  addFollow: [5, 'recommend latest hot'],
  manageColumn: [6],
  banner: [7],
  feedDetail: [8],
  userDetail: [9, 'personalTimeline'],
  plateDetail: [10],
  follow: [11],
  message: [12],
  searchResult: [13],
  approveCenter: [14],
  schoolDetail: [15, 'banner'],
  timeline: [16, timelineLists],
};

const school: Sources = {
  dailyReport: [1],
  userDetail: [2],
  schoolSquare: [3, 'mySchool starSchool activeSchool activeTeacher searchSchool'],
  message: [4],
  feedDetail: [5],
  mine: [6],
  home: [7, 'wexaStar'],
  ranking: [8, 'wexaStar'],
};

const classSite: Sources = {
  dailyReport: [1],
  myClass: [2],
  schoolDetail: [3],
  userDetail: [4],
  feedDetail: [5],
  message: [6],
  searchResult: [7],
};

const activity: Sources = {
  dailyReport: [1],
  find: [2],
  home: [3],
  banner: [4],
  userDetail: [5, 'article review comment privacyFeed favFeed personalTimeline'],
  message: [6],
  mine: [7, 'public privacy fav'],
  ranking: [8, `${rankings} ${liked} rankReview rankComment rankByFavCount`],
  plateDetail: [9, 'recommend lastPublished weeklyHot allHot'],
  columnDetail: [10, columnLists],
  schoolDetail: [11, schoolLists],
  classSiteDetail: [12, `${classLists} ${homeworkLists}`],
  activityDetail: [13],
  feedDetail: [14],
  tagDetail: [15],
  follow: [16, 'column user favFeed'],
  searchResult: [17],
  approveCenter: [18, 'plate column'],
  timeline: [19, timelineLists],
};

const kinds: Record<string, Sources> = {feed, user, plate, column, school, classSite, activity};

// What `parseFeedFromParam` decodes: all of `feed` except the source `find` and the list `homeworkFeed`.
const {find: _, ...readable}: Sources = {...feed, mine: [2, 'public privacy fav']};

const listsOf = ([, lists = '']: Sources[string]) => lists.split(' ').map(names => names.split('|'));

/**
 * Returns the code by which the backend counts visits: the numbers of source and list, and the object's id, as in
 * "6-3-5f1c".
 */
export function assignStatFromParam(kind: string, source?: string, subSource?: string, objectId?: string): string {
  const entry = kinds[kind]?.[source ?? ''];
  const numbers = entry
    ? [entry[0], subSource ? listsOf(entry).findIndex(names => names.includes(subSource)) + 1 : 0]
    : [];
  return [...numbers, ...(objectId ? [objectId] : [])].join('-');
}

/** Like `assignStatFromParam`, for an `Attribution`. */
export const calcuStatFromParam = (kind: string, {source, subSource, objectId}: Attribution = {}): string =>
  assignStatFromParam(kind, source, subSource, objectId);

/** Decodes the attribution code of an article. If the source is unknown, the whole code is returned as `source`. */
export function parseFeedFromParam(code: string): Attribution {
  const parts = code.split('-');
  const objectId = parts.length === 3 ? parts[2] : undefined;
  const found = Object.entries(readable).find(([, [number]]) => String(number) === parts[0]);
  if (!found) return {source: code, subSource: undefined, objectId};
  const [source, entry] = found;
  return {source, subSource: listsOf(entry)[Number(parts[1]) - 1]?.at(-1) || undefined, objectId};
}

export const concatUrlParam = (url: string, param: string): string => `${url}${url.includes('?') ? '&' : '?'}${param}`;
