import {Container, type ContainerSpec, type GivenBy, type Injecting, type Shows} from '@/packages/common/Container';
import {fetchUserInfo, fetchUserPermissions} from '@/packages/user/actions/users';
import type {Memo} from '@/packages/user/selectors/session';
import * as ContentActions from '../actions';
import {memoizeFeedDetailById} from '../model/memo/views';
import {getPassPropValue} from '../model/utils/contentUtils';
import {feedSurroundings} from './feedSurroundings';
import {injectedPropsOf} from './injected';

export interface MemoizeFeedProps {
  feedId: string;
  platform?: string;
}

interface PageMemo {
  views: Memo;
  /** Read once for each page. */
  injected?: object;
}

const feedPage = {
  memo: () => ({views: new Map()}),
  props: (state, own, memo) => {
    const feedId = getPassPropValue(own, 'feedId');
    const detail = memoizeFeedDetailById(state, memo.views, feedId, getPassPropValue(own, 'platform') || 'web');
    memo.injected ??= injectedPropsOf(state, own);
    return {...detail, ...memo.injected, ...feedSurroundings(state, memo.views, feedId, detail.isCreator)};
  },
  injectedProps: 'none',
  actions: {...ContentActions, fetchUserPermissions, fetchUserInfo},
} satisfies ContainerSpec<MemoizeFeedProps & Injecting, PageMemo>;
export type MemoizeFeedGiven = GivenBy<typeof feedPage>;

/** One article with its author, reviews and gifts; a change elsewhere doesn't draw it again. */
export const MemoizeFeedContainer = <View,>(own: MemoizeFeedProps & Shows<View, typeof feedPage>) => (
  <Container spec={feedPage} {...own} />
);
