import type {ContainerSpec} from '@/packages/common/Container';
import type {RootState} from '@/packages/common/state';
import type {UserDetailFields} from '@/packages/user/records/UserDetail';
import type {UserInfoFields} from '@/packages/user/records/UserInfo';
import * as permissions from '@/packages/user/selectors/permissions';
import {activeUserId, getUserPermissions, type Memo} from '@/packages/user/selectors/session';
import * as ContentActions from '../actions';
import {getGroupById} from '../model/group/selectors/groups';
import {getPassPropValue} from '../model/utils/contentUtils';

export interface CommentDetailProps {
  commentId: string;
  commentType?: 'comment' | 'review';
  platform?: string;
  isGroupAdmin?: boolean;
  /** The author's data from the previous page, provided until the store has them. */
  creator?: Partial<UserInfoFields>;
  creatorDetail?: Partial<UserDetailFields>;
}

/** What the current user may delete. An admin of a group may delete everything on its message board. */
export function commentPermissions(state: RootState, isGroupAdmin = false) {
  const granted = getUserPermissions(state, activeUserId(state));
  return {
    haveDeleteReviewPerm: permissions.haveDeleteReviewPerm(granted, isGroupAdmin),
    haveDeleteCommentPerm: permissions.haveDeleteCommentPerm(granted, isGroupAdmin),
  };
}

type Select<Detail> = (state: RootState, memo: Memo, id: string, platform: string) => Detail;

/** Creates the `ContainerSpec` for the page of one comment or review. */
export const createCommentPageSpec = <Comment extends {parent?: string; parentType?: string}, Review extends object>(
  commentById: Select<Comment>,
  reviewById: Select<Review>,
) =>
  ({
    memo: (): Memo => new Map(),
    props: (state, own, memo) => {
      const id = getPassPropValue(own, 'commentId');
      const platform = getPassPropValue(own, 'platform') || 'web';
      const isReview = getPassPropValue(own, 'commentType') === 'review';
      const rights = commentPermissions(state, own.isGroupAdmin);
      if (isReview) return {...reviewById(state, memo, id, platform), ...rights};
      const comment = commentById(state, memo, id, platform);
      if (comment.parentType !== 'group') return {...comment, ...rights};
      const {name, subType} = getGroupById(state, comment.parent);
      return {...comment, ...rights, name, subType};
    },
    injectedProps: 'none',
    actions: ContentActions,
    merge: (own, computed, bound) => ({
      ...own,
      ...computed,
      ...fromPreviousPage(own, computed, 'creator'),
      ...fromPreviousPage(own, computed, 'creatorDetail'),
      ...bound,
    }),
  }) satisfies ContainerSpec<CommentDetailProps, Memo>;

const fromPreviousPage = (own: any, computed: any, name: 'creator' | 'creatorDetail') =>
  own[name] && computed[name] && !computed[name].id ? {[name]: own[name]} : {};
