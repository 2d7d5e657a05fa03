import {useMemo, useRef} from 'react';
import {isPropsEqual} from '@/app/services/changes';
import {copyFailureSignal} from '@/packages/common/outcome';
import {openActionSheet} from '../menus/actionSheet';
import type {CellOperations, StripHandle} from './cell';
import type {SharedCellProps} from './ListRow';
import type {AnyProps, PageContentProps} from './pageConfig';

type Operation = (...args: any[]) => unknown;

/**
 * Builds the props that all cells of a list have in common. Screens create a new `pageConfig` on each render; this hook
 * returns the same objects until a value in them changes, so that the rows don't re-render.
 */
export function useSharedCellProps(
  props: PageContentProps<AnyProps>,
  attachStrip: (strip: StripHandle | null) => void,
): SharedCellProps {
  const {pageConfig} = props;
  const config = useStable({
    location: pageConfig.location,
    isSelf: pageConfig.isSelf ?? false,
    activeUserId: pageConfig.activeUserId ?? props.activeUserId,
    activeUserInfo: props.activeUserInfo,
    activeUserDetail: props.activeUserDetail,
    analPayload: pageConfig.analPayload,
    showCommentTime: pageConfig.showCommentTime ?? false,
  });
  const passedProps = useStable(
    Object.fromEntries(
      Object.entries(pageConfig.listCellProps ?? {})
        .map(([name, prop]) => [name, props[prop]])
        .filter(([, value]) => value !== undefined),
    ),
  );
  const operations = useOperations(props);
  return useMemo(
    () => ({config, operations, passedProps, attachStrip}),
    [config, operations, passedProps, attachStrip],
  );
}

/** Returns the old value as long as the new one is equal. */
function useStable<T>(value: T): T {
  const kept = useRef(value);
  // despite its name, `isPropsEqual` returns whether something has changed
  if (isPropsEqual({value: kept.current}, undefined, {value})) kept.current = value;
  return kept.current;
}

function useOperations(props: PageContentProps<AnyProps>): CellOperations {
  const {listCellOpers = {}, actionSheetOptions = []} = props.pageConfig;
  const latest = useRef<Record<string, Operation>>({});
  latest.current = Object.fromEntries(
    Object.entries(listCellOpers)
      .map(([name, operation]) => [name, typeof operation === 'string' ? props[operation] : operation])
      .filter(([, operation]) => operation),
  );
  const names = useStable(Object.keys(latest.current));
  const options = useStable(actionSheetOptions);
  return useMemo(() => {
    const showActionSheet = (choose: (index: number) => void) =>
      openActionSheet(
        options,
        options.map((_, index) => () => choose(index)),
      );
    const operations = Object.fromEntries(names.map(name => [name, callLatest(latest, name)]));
    return {options, ...(options.length && {showActionSheet}), ...operations};
  }, [names, options]);
}

/**
 * Returns a function that stays the same, but calls the operation from the screen's latest render. `outcome` needs the
 * operation's failure signal to recognise failed calls.
 */
function callLatest(latest: {current: Record<string, Operation>}, name: string): Operation {
  const call: Operation = (...args) => latest.current[name]?.(...args);
  return copyFailureSignal(latest.current[name], call);
}
