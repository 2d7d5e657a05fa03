import {registerCells} from './components/lists/cellRegistry';
import {ListViewLocations as places} from './constants/listLocations';

const article = () => import('./cells/article/ArticleCell');
const titleWithStatus = () => import('./cells/article/TitleWithStatusArticleCell');
const groupDetail = () => import('./cells/article/GroupDetailArticleCell');

/** Which cell draws the rows of which list. Its code comes with the first list that shows it. */
registerCells({
  [places.TIMELINE_INDEX]: article,
  [places.ARTICLE_RANKING_DETAIL]: article,
  [places.GROUP_REC_ARTICLE_LIST_DETAIL]: article,
  [places.STANDARD_ARTICLE_CELL]: () => import('./cells/article/StandardArticleCell'),
  [places.MY_CENTER_ARTICLES]: titleWithStatus,
  [places.MY_COLLECTED_ARTICLES]: titleWithStatus,
  [places.FIND_INDEX_NEW_RELEASE]: titleWithStatus,
  [places.GROUP_DETAIL_NEW_REPLY]: groupDetail,
  [places.GROUP_DETAIL_NEW_RELEASE]: groupDetail,
  [places.GROUP_DETAIL_HOT_RELEASE]: () => import('./cells/article/GroupHotArticleCell'),
  [places.GROUP_DETAIL_ESSENCE]: () => import('./cells/article/GroupEsseceCell'),
  [places.GROUP_PERSON_ARTICLE]: () => import('./cells/article/GroupPersonArticleCell'),
  [places.COLUMN_REC_ARTICLE_LIST]: () => import('./cells/article/ColumnRecArticleListItem'),
  [places.CORPUS_DETAIL_ARTICLE]: () => import('./cells/article/CorpusDetailArticleCell'),
  [places.MY_PUBLIC_ARTICLE]: () => import('./cells/article/PublicArticleCell'),
  [places.MY_PRIVACY_ARTICLE]: () => import('./cells/article/PrivacyArticleCell'),
  [places.DRAFT_BOX]: () => import('./cells/article/DraftCell'),
  [places.SEARCH_LIBRARY_CELL]: () => import('./cells/article/SearchLibraryCell'),
  [places.ARTICLE_RANKING]: () => import('./cells/article/ArticleRanking'),
  [places.ARTICLE_NEWEST]: () => import('./cells/article/ArticleNewest'),
  [places.ARTICLE_RECOMMEND]: () => import('./cells/article/ArticleRecommend'),
  [places.CLASS_WORK_ARTICLE_CELL]: () => import('./cells/article/ClassWorkArticleCell'),
  [places.SUBMIT_CLASS_WORK]: () => import('./cells/article/SubmitClassWorkCell'),
  [places.DYNAMIC_LIST]: () => import('./cells/timeline/DynamicItem'),
  [places.DYNAMIC_COMMENT_LIST]: () => import('./cells/timeline/CommentCell'),
  [places.FORWARD_RECORD_LIST]: () => import('./cells/timeline/ForwardRecordCell'),
  [places.GROUP_MEMBER_CELL]: () => import('./cells/people/GroupMemberListCell'),
  [places.USER_RANKING]: () => import('./cells/people/UserRanking'),
  [places.USER_RANKING_STAR]: () => import('./cells/people/UserRankingStar'),
  [places.ACTIVE_TEACHER]: () => import('./cells/people/ActiveTeacher'),
  [places.CAMPUS_TEACHER]: () => import('./cells/people/CampusTeacher'),
  [places.MEMBER_REVIEW_LIST]: () => import('./cells/people/MemberReviewCell'),
  [places.INVITE_RECORD_CELL]: () => import('./cells/people/InviteRecordCell'),
  [places.GROUP_PUB_RANKING_USER]: () => import('./cells/people/PubUserRankingCell'),
  [places.ACTIVITY_BANNER]: () => import('./cells/groups/ActivityBanner'),
  [places.SPECIAL_COLUMN_LIST]: () => import('./cells/groups/SpecialColumnCell'),
  [places.MY_CLASS_GROUP_LIST]: () => import('./cells/groups/GroupCell'),
  [places.CAMPUS_LIST]: () => import('./cells/groups/CampusCell'),
  [places.CORPUS_LIST]: () => import('./cells/groups/CorpusCell'),
  [places.CHOOSE_CORPUS_CELL]: () => import('./cells/groups/ChooseCorpusCell'),
  [places.CONTRIBUTE_RECORD]: () => import('./cells/records/ContributeRecord'),
});
