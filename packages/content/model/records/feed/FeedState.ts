import {List, Map, OrderedMap, Record} from 'immutable';
import type {GiftCounts} from '@/packages/common/contract/feedShapes';
import type {Article, ArticleFields} from './Article';
import type {Draft} from './Draft';
import type {Feed, FeedFields} from './Feed';
import type {LikeDetail} from './LikeDetail';
import type {Review, ReviewFields, Reward} from './Review';
import type {Status, StatusFields, StatusMetadata, StatusMetadataFields} from './Status';

/** Whole records replace every field, plain objects only those that they name. */
export type FeedUpdate = Feed | Partial<FeedFields>;
export type ReviewUpdate = Review | Partial<ReviewFields>;
export type ArticleUpdate = Article | Partial<ArticleFields>;
export type StatusUpdate = Status | Partial<StatusFields>;
export type StatusMetadataUpdate = StatusMetadata | Partial<StatusMetadataFields>;

/** What a row of a list tells about a content; any part may be missing. */
export interface StatusItem {
  status?: StatusUpdate;
  statusMetadata?: StatusMetadataUpdate;
  feed?: FeedUpdate;
  review?: ReviewUpdate;
  article?: ArticleUpdate;
}

/** A draft as the backend lists it. */
export interface DraftItem extends StatusItem {
  /** "postFeedDraft" for articles. */
  type?: string;
}

/** What the backend holds of a draft that was also changed on this device. */
export interface RemoteDraft {
  draft: Draft;
  status: DraftItem;
}

export interface RewardEntry {
  id: string;
  userId?: string;
  createdAt?: string;
  amount?: number;
}

const LikeInfosProps = {
  /** Who sent the feed a gift. */
  likeUserIds: undefined as List<string> | undefined,
  userCount: undefined as number | undefined,
  giftCountDetail: undefined as GiftCounts | undefined,
  likeList: undefined as List<LikeDetail> | undefined,
  rewardList: undefined as List<RewardEntry> | undefined,
  rewardCnt: undefined as number | undefined,
};

export class LikeInfos extends Record(LikeInfosProps, 'LikeInfos') {}

type Drafts = Map<string, Draft | Map<string, RemoteDraft>>;

/** Drafts with what belongs to them. */
export interface Texts {
  draftById: Drafts;
  feedById: OrderedMap<string, Feed>;
  reviewById: OrderedMap<string, Review>;
  articleById: Map<string, Article>;
}

const FeedStateProps = {
  statusById: Map<string, Status>(),
  statusMetadataById: Map<string, StatusMetadata>(),
  feedById: OrderedMap<string, Feed>(),
  reviewById: OrderedMap<string, Review>(),
  rewardById: Map<string, Reward>(),
  articleById: Map<string, Article>(),
  /** By the id of the feed or review; under "remote" the backend's copies of those in conflict. */
  draftById: Map() as Drafts,
  /** Whose drafts these are: the one who is signed in. */
  writer: undefined as string | undefined,
  /** What others wrote on this device and haven't sent, by writer. Nobody sees it until he is back. */
  unsent: Map<string, Texts>(),
  likeInfosByFeedId: Map<string, LikeInfos>(),
  /** Who may write a group's review of a feed. */
  feedRelaGroupEditors: Map<string, List<string>>(),
  /** Who may see a feed's records in groups. */
  feedRelaGroupRecords: Map<string, List<string>>(),
};

export type FeedStateFields = typeof FeedStateProps;

export class FeedState extends Record(FeedStateProps, 'FeedStateRecord') {}

export const FeedStateRecord = FeedState;
