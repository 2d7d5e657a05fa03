import type {Injecting} from '@/packages/common/Container';
import type {RootState} from '@/packages/common/state';

/** Injected props, for containers that lay them among their own. */
export const injectedPropsOf = (state: RootState, {injectedProps = {}}: Injecting): Record<string, unknown> =>
  Object.fromEntries(Object.entries(injectedProps).map(([name, select]) => [name, select(state)]));
