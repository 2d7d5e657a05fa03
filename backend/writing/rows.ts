import type {
  At,
  CommentParentType,
  FeedActive,
  FeedCategory,
  FeedType,
  Gift,
  RawArticle,
  RawStatusMetadata,
} from '@/packages/common/contract/feedShapes';

type Plain<T, Pointers extends keyof T> = Omit<T, Pointers | 'objectId' | 'createdAt' | 'updatedAt'>;

declare module '../database' {
  interface Tables {
    /** Counts aren't stored, but for the readings: `feedCounts` counts what there is. */
    Feed: {
      feedType: FeedType;
      title: string;
      abstract: string;
      cover: string;
      creator: string;
      /** The current version; absent before the first publication. */
      article?: string;
      articles: string[];
      category: FeedCategory;
      subCategory?: string;
      tags: string[];
      ctrbTags: string[];
      privacy: boolean;
      isGlobal: boolean;
      /** Others see no author. */
      anonymousFlag?: boolean;
      active: FeedActive;
      relatedActivity?: string;
      homeworkOwners: string[];
      /** Out of which it was taken: they don't take it again by themselves. */
      leftGroups?: string[];
      pubTime: string;
      readCount: number;
    };
    Article: Plain<RawArticle, 'creator'> & {creator: string};
    Review: {
      parent: string;
      creator: string;
      /** Absent before the first publication. */
      article?: string;
      draft?: string;
      score: number;
      /** The groups that its writer ran when she gave the stars. */
      runs?: string[];
      atUsers: At[];
      pubTime: string;
    };
    Comment: {
      parentId: string;
      parentType: CommentParentType;
      /** The parent above all others. */
      rootId: string;
      rootType: CommentParentType;
      creator: string;
      replyTo?: string;
      text: string;
      abstract: string;
      atUsers: At[];
    };
    /** `parent` is a feed, a review, a comment or an entry of the timeline. */
    Like: {parent: string; user: string};
    FeedFav: {feed: string; user: string};
    LikeDetail: {feed: string; sender: string; receiver: string; gift: Gift; likeDegree: number};
    /** In cents. */
    Reward: {feed: string; user: string; amount: number};
    FeedLock: {feed: string; user: string};
    /** An entry in the inbox of a person or of a group's account. */
    Status: {
      type: string;
      inboxType: string;
      owner: string;
      /** A feed or a group. */
      content: string;
      source: string;
      contributor?: string;
      group?: string;
      /** Its author was in the group when it came there. */
      isFromInside?: boolean;
      metadata?: string;
      /** The unpublished text that the owner has of the feed. */
      draft?: string;
      // On the timeline.
      messageId?: number;
      message?: string;
      atUsers?: At[];
    };
    /** One for each feed in each group. */
    StatusMetadata: Plain<RawStatusMetadata, 'approver' | 'sourceGroup'> & {
      approver?: string;
      sourceGroup?: string;
      /** When somebody gave the score, if it didn't come with the school. */
      scoreTime?: string;
    };
    Ratout: {
      feed: string;
      /** The entry of a timeline, where that is reported and not the article that it is about. */
      status?: string;
      type: string;
      typeLabel: string;
      reason: string;
      creator: string;
      approver?: string;
      applyStatus: 'approving' | 'approved' | 'rejected';
    };
  }
}
