import type {
  CommentParentType,
  FeedActive,
  FeedCategory,
  FeedType,
  Gift,
  Mention,
  RawArticle,
  RawStatusMetadata,
} from '@/packages/common/contract/feedShapes';

type Plain<T, Pointers extends keyof T> = Omit<T, Pointers | 'objectId' | 'createdAt' | 'updatedAt'>;

declare module '../database' {
  interface Tables {
    /** Counts aren't stored, except `readCount`: `feedCounts` computes them. */
    Feed: {
      feedType: FeedType;
      title: string;
      abstract: string;
      cover: string;
      creator: string;
      /** The id of the published version; missing before the first publication. */
      article?: string;
      articles: string[];
      category: FeedCategory;
      subCategory?: string;
      tags: string[];
      ctrbTags: string[];
      privacy: boolean;
      isGlobal: boolean;
      anonymousFlag?: boolean;
      active: FeedActive;
      relatedActivity?: string;
      homeworkOwners: string[];
      /** The groups from which the article was removed: it doesn't return there automatically. */
      leftGroups?: string[];
      pubTime: string;
      readCount: number;
    };
    Article: Plain<RawArticle, 'creator'> & {creator: string};
    Review: {
      parent: string;
      creator: string;
      /** Missing before the first publication. */
      article?: string;
      draft?: string;
      score: number;
      /** The groups that the reviewer managed when giving the stars. */
      runs?: string[];
      atUsers: Mention[];
      pubTime: string;
    };
    Comment: {
      parentId: string;
      parentType: CommentParentType;
      /** The object at the top of the thread. */
      rootId: string;
      rootType: CommentParentType;
      creator: string;
      replyTo?: string;
      text: string;
      abstract: string;
      atUsers: Mention[];
    };
    /** `parent` is an article, a review, a comment, a timeline entry or a daily issue. */
    Like: {parent: string; user: string};
    FeedFav: {feed: string; user: string};
    LikeDetail: {feed: string; sender: string; receiver: string; gift: Gift; likeDegree: number};
    /** A tip; `amount` is in cents. */
    Reward: {feed: string; user: string; amount: number};
    FeedLock: {feed: string; user: string};
    /** An entry in an inbox of a user or a group's account: an article, a request, a draft or a timeline entry. */
    Status: {
      type: string;
      inboxType: string;
      owner: string;
      /** The id of an article or a group; '' in a request to join. */
      content: string;
      source: string;
      contributor?: string;
      group?: string;
      /** The author was a member of the group when the article was placed there. */
      isFromInside?: boolean;
      metadata?: string;
      /** The id of the owner's unpublished text. */
      draft?: string;
      // The next fields are only set for timeline entries.
      messageId?: number;
      message?: string;
      atUsers?: Mention[];
    };
    /**
     * One row for each article in each group: all entries (`Status`) of the article in that group refer to it. A
     * request to join a group also has a row.
     */
    StatusMetadata: Plain<RawStatusMetadata, 'approver' | 'sourceGroup'> & {
      approver?: string;
      sourceGroup?: string;
      /** The time at which the score was given; missing for scores of the sample data. */
      scoreTime?: string;
    };
    Ratout: {
      feed: string;
      /** The reported timeline entry; missing if the article itself is reported. */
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
