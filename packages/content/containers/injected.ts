import type {Dispatch} from '@/packages/common/actions';
import {
  type ActionCreator,
  type ActionCreators,
  type BoundActions,
  bindActionCreator,
  type InjectionProps,
} from '@/packages/common/Container';
import type {RootState} from '@/packages/common/state';

/** Computes the injected props, for containers that set `injectedProps` to "none" and merge these props themselves. */
export const injectedPropsOf = (state: RootState, {injectedProps = {}}: InjectionProps): object =>
  Object.fromEntries(Object.entries(injectedProps).map(([name, select]) => [name, select(state)]));

/** Binds actions for a container's `methods`. Injected actions can replace `actions`, but not `methods`. */
export const bindActions = <A extends ActionCreators>(creators: A, dispatch: Dispatch) =>
  Object.fromEntries(
    Object.entries<ActionCreator>(creators).map(([name, creator]) => [name, bindActionCreator(creator, dispatch)]),
  ) as BoundActions<A>;
