import {List, Map, OrderedMap, Record} from 'immutable';
import type {GiftCounts} from '@/packages/common/contract/feedShapes';
import type {Article, ArticleFields} from './Article';
import type {Draft} from './Draft';
import type {Feed, FeedFields} from './Feed';
import type {LikeDetail} from './LikeDetail';
import type {Review, ReviewFields, Reward} from './Review';
import type {Status, StatusFields, StatusMetadata, StatusMetadataFields} from './Status';

/** An update replaces only the fields that it has, see `fieldsOf`. A record made with `new` has all fields. */
export type FeedUpdate = Feed | Partial<FeedFields>;
export type ReviewUpdate = Review | Partial<ReviewFields>;
export type ArticleUpdate = Article | Partial<ArticleFields>;
export type StatusUpdate = Status | Partial<StatusFields>;
export type StatusMetadataUpdate = StatusMetadata | Partial<StatusMetadataFields>;

/** The parts of a list row. Any of them may be missing. */
export interface StatusItem {
  status?: StatusUpdate;
  statusMetadata?: StatusMetadataUpdate;
  feed?: FeedUpdate;
  review?: ReviewUpdate;
  article?: ArticleUpdate;
}

/** A draft as the backend lists it. */
export interface DraftItem extends StatusItem {
  /** "postFeedDraft" for a feed; otherwise it is a review. */
  type?: string;
}

/** The backend's version of a draft that also has changes on this device. */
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
  /** The ids of the users who have sent a gift or tip. */
  likeUserIds: undefined as List<string> | undefined,
  userCount: undefined as number | undefined,
  giftCountDetail: undefined as GiftCounts | undefined,
  likeList: undefined as List<LikeDetail> | undefined,
  rewardList: undefined as List<RewardEntry> | undefined,
  rewardCnt: undefined as number | undefined,
};

export class LikeInfos extends Record(LikeInfosProps, 'LikeInfos') {}

type Drafts = Map<string, Draft | Map<string, RemoteDraft>>;

/** Drafts with their feeds, reviews and articles. */
export interface AuthorTexts {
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
  /** By the id of the feed or review. The key `REMOTE_DRAFTS_KEY` holds the backend's versions of drafts in conflict. */
  draftById: Map() as Drafts,
  /** The id of the user who is signed in. The drafts are his. */
  writer: undefined as string | undefined,
  /** The unsaved texts of users who have signed out, by user id. Nobody sees them until their author signs in again. */
  unsent: Map<string, AuthorTexts>(),
  likeInfosByFeedId: Map<string, LikeInfos>(),
  /** By feed id: the users who may review the feed as editors of a group. */
  feedRelaGroupEditors: Map<string, List<string>>(),
  /** By feed id: the users who may manage the feed's contributions to groups. */
  feedRelaGroupRecords: Map<string, List<string>>(),
};

export class FeedState extends Record(FeedStateProps, 'FeedStateRecord') {}

export const FeedStateRecord = FeedState;
