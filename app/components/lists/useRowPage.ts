import {useMemo, useRef} from 'react';
import {isPropsEqual} from '@/app/services/changes';
import {endsLike} from '@/packages/common/outcome';
import {openActionSheet} from '../menus/actionSheet';
import type {CellOperations, Strip} from './cell';
import type {RowPage} from './ListRow';
import type {AnyProps, PageContentProps} from './pageConfig';

type Operation = (...args: any[]) => unknown;

/**
 * What the rows of a page are told. Screens describe their lists anew whenever they are drawn; the rows see a change
 * only where a value did change.
 */
export function useRowPage(props: PageContentProps<AnyProps>, keepStrip: (strip: Strip | null) => void): RowPage {
  const {pageConfig} = props;
  const config = useKept({
    location: pageConfig.location,
    isSelf: pageConfig.isSelf ?? false,
    activeUserId: pageConfig.activeUserId ?? props.activeUserId,
    activeUserInfo: props.activeUserInfo,
    activeUserDetail: props.activeUserDetail,
    analPayload: pageConfig.analPayload,
    showCommentTime: pageConfig.showCommentTime ?? false,
  });
  const passedProps = useKept(
    Object.fromEntries(
      Object.entries(pageConfig.listCellProps ?? {})
        .map(([name, prop]) => [name, props[prop]])
        .filter(([, value]) => value !== undefined),
    ),
  );
  const operations = useOperations(props);
  return useMemo(() => ({config, operations, passedProps, keepStrip}), [config, operations, passedProps, keepStrip]);
}

/** The first one of equal values. */
function useKept<T>(value: T): T {
  const kept = useRef(value);
  // in spite of its name it tells whether something changed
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
  const names = useKept(Object.keys(latest.current));
  const options = useKept(actionSheetOptions);
  return useMemo(() => {
    const showActionSheet = (choose: (index: number) => void) =>
      openActionSheet(
        options,
        options.map((_, index) => () => choose(index)),
      );
    const operations = Object.fromEntries(names.map(name => [name, forward(latest, name)]));
    return {options, ...(options.length && {showActionSheet}), ...operations};
  }, [names, options]);
}

/** Stays the same while the screen's function changes, and ends like it. */
function forward(latest: {current: Record<string, Operation>}, name: string): Operation {
  const call: Operation = (...args) => latest.current[name]?.(...args);
  return endsLike(latest.current[name], call);
}
