import {
  Container,
  type ContainerProps,
  type ContainerSpec,
  type InjectionProps,
  type ProvidedProps,
} from '@/packages/common/Container';
import {fetchUserInfo, fetchUserPermissions} from '@/packages/user/actions/users';
import type {Memo} from '@/packages/user/selectors/session';
import * as ContentActions from '../actions';
import {memoizeFeedDetailById} from '../model/memo/views';
import {getPassPropValue} from '../model/utils/contentUtils';
import {giftsAndPermissions} from './giftsAndPermissions';
import {injectedPropsOf} from './injected';

export interface MemoizeFeedProps {
  feedId: string;
  platform?: string;
}

interface PageMemo {
  views: Memo;
  /** The injected props, computed once for each mounted page. */
  injected?: object;
}

const feedPage = {
  memo: () => ({views: new Map()}),
  props: (state, own, memo) => {
    const feedId = getPassPropValue(own, 'feedId');
    const detail = memoizeFeedDetailById(state, memo.views, feedId, getPassPropValue(own, 'platform') || 'web');
    memo.injected ??= injectedPropsOf(state, own);
    return {...detail, ...memo.injected, ...giftsAndPermissions(state, memo.views, feedId, detail.isCreator)};
  },
  injectedProps: 'none',
  actions: {...ContentActions, fetchUserPermissions, fetchUserInfo},
} satisfies ContainerSpec<MemoizeFeedProps & InjectionProps, PageMemo>;
export type MemoizeFeedProvidedProps = ProvidedProps<typeof feedPage>;

/** Provides an article with its reviews, gifts and permissions, for the page on which it is read. */
export const MemoizeFeedContainer = <View,>(own: MemoizeFeedProps & ContainerProps<View, typeof feedPage>) => (
  <Container spec={feedPage} {...own} />
);
