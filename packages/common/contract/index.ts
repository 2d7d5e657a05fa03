import type {AccountFunctions} from './accounts';
import type {ActivityFunctions} from './activities';
import type {AppFunctions} from './app';
import type {ApplyFunctions} from './applies';
import type {BroadcastFunctions} from './broadcasts';
import type {CommentFunctions} from './comments';
import type {ContentListFunctions} from './contentLists';
import type {ContributionFunctions} from './contributions';
import type {CorpusFunctions} from './corpora';
import type {DailyFunctions} from './daily';
import type {CampusPageFunctions, DiscoveryPageFunctions} from './discovery';
import type {EducationFunctions} from './education';
import type {FeedListFunctions} from './feedLists';
import type {FeedManagementFunctions, FeedReactionFunctions, FeedReadingFunctions} from './feeds';
import type {FollowFunctions} from './follows';
import type {GroupListFunctions} from './groupLists';
import type {GroupNoticeFunctions} from './groupNotices';
import type {GroupPeopleFunctions} from './groupPeople';
import type {GroupFunctions} from './groups';
import type {InviteFunctions} from './invites';
import type {MarkFunctions} from './marks';
import type {MessagingFunctions} from './messaging';
import type {PointFunctions} from './points';
import type {ProfileFunctions} from './profiles';
import type {PublishingFunctions} from './publishing';
import type {PublishTargetFunctions} from './publishTags';
import type {SchoolPageFunctions} from './schoolPages';
import type {SchoolFunctions} from './schools';
import type {TimelineFunctions} from './timelines';
import type {UserFunctions} from './users';
import type {WalletFunctions} from './wallet';

/** Parameters that any function accepts. */
export interface CommonParams {
  platform?: string;
  version?: string;
  deviceInfo?: DeviceInfo;
  page?: number;
  pagingMode?: 'pageLoad' | 'pullLoad';
  from?: unknown;
  noCache?: boolean;
  requiredKeys?: string[];
}

export interface DeviceInfo {
  os_version?: string;
  device_model?: string;
  device_brand?: string;
}

/**
 * All cloud functions. The local backend doesn't compile unless it has a handler for each. Words in their names: "feed"
 * is an article, "interest" a column, "plate" a section of the platform, "classSite" a class, "campus" a school,
 * "corpus" a collection of articles, "status" an entry in an inbox, "abstUser" a group's own account, "integral"
 * points, "ratout" a report, "ctrb" a contribution.
 */
export interface CloudFunctions
  extends AppFunctions,
    UserFunctions,
    AccountFunctions,
    ProfileFunctions,
    EducationFunctions,
    FollowFunctions,
    PointFunctions,
    InviteFunctions,
    WalletFunctions,
    MessagingFunctions,
    DiscoveryPageFunctions,
    CommentFunctions,
    CorpusFunctions,
    FeedReadingFunctions,
    FeedReactionFunctions,
    FeedListFunctions,
    GroupFunctions,
    GroupListFunctions,
    GroupPeopleFunctions,
    SchoolFunctions,
    CampusPageFunctions,
    ApplyFunctions,
    ContributionFunctions,
    ContentListFunctions,
    TimelineFunctions,
    BroadcastFunctions,
    ActivityFunctions,
    GroupNoticeFunctions,
    SchoolPageFunctions,
    FeedManagementFunctions,
    MarkFunctions,
    PublishingFunctions,
    PublishTargetFunctions,
    DailyFunctions {}

export type FunctionName = keyof CloudFunctions;
export type ParamsOf<N extends FunctionName> = CloudFunctions[N]['params'];
export type AnswerOf<N extends FunctionName> = CloudFunctions[N]['answer'];
