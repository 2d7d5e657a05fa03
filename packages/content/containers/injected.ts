import type {Dispatch} from '@/packages/common/actions';
import {
  type ActionCreator,
  type ActionCreators,
  type BoundActions,
  bind,
  type InjectionProps,
} from '@/packages/common/Container';
import type {RootState} from '@/packages/common/state';

/** The injected props, for containers that turn off `injectedProps` and merge them themselves. */
export const injectedPropsOf = (state: RootState, {injectedProps = {}}: InjectionProps): object =>
  Object.fromEntries(Object.entries(injectedProps).map(([name, select]) => [name, select(state)]));

/** Binds actions for a container's `methods`, where injected actions don't replace them. */
export const bindActions = <A extends ActionCreators>(creators: A, dispatch: Dispatch) =>
  Object.fromEntries(
    Object.entries<ActionCreator>(creators).map(([name, creator]) => [name, bind(creator, dispatch)]),
  ) as BoundActions<A>;
