import type {Dispatch} from '@/packages/common/actions';
import {type ActionCreator, type ActionCreators, type Bound, bind, type Injecting} from '@/packages/common/Container';
import type {RootState} from '@/packages/common/state';

/** Injected props, for containers that lay them among their own. */
export const injectedPropsOf = (state: RootState, {injectedProps = {}}: Injecting): object =>
  Object.fromEntries(Object.entries(injectedProps).map(([name, select]) => [name, select(state)]));

/** Actions that win over injected ones, for the methods of a container. */
export const boundTo = <A extends ActionCreators>(creators: A, dispatch: Dispatch) =>
  Object.fromEntries(
    Object.entries<ActionCreator>(creators).map(([name, creator]) => [name, bind(creator, dispatch)]),
  ) as Bound<A>;
