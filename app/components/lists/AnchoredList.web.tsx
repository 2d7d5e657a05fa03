import {type ComponentType, type Ref, type RefObject, useImperativeHandle, useLayoutEffect, useRef} from 'react';
import {FlatList, type FlatListProps, View} from 'react-native';

interface VisibleRow {
  key: string;
  index: number;
  /**
   * The distance from the top of the visible area to the row's lower edge. The upper edge isn't reliable: when older
   * messages are added above, the date above a message can disappear.
   */
  bottom: number;
  /** The number of visible rows, including this one. */
  count: number;
}

interface Cell {
  cellKey: string;
  index: number;
  onLayout?: (event: object) => void;
}

/**
 * In browsers `FlatList` ignores `maintainVisibleContentPosition`. This list keeps the visible rows in place when rows
 * are added above them.
 */
export function AnchoredList<Row>({ref, ...props}: FlatListProps<Row> & {ref?: Ref<FlatList<Row>>}) {
  const {maintainVisibleContentPosition: keepsPlace, initialNumToRender = 10} = props;
  const list = useRef<FlatList<Row>>(null);
  useImperativeHandle(ref, () => list.current as FlatList<Row>, []);
  const rowsToRender = useAnchor(list, props);
  if (!keepsPlace) return <FlatList {...props} ref={list} />;
  return (
    <FlatList
      {...props}
      ref={list}
      initialNumToRender={Math.max(initialNumToRender, rowsToRender)}
      CellRendererComponent={CellInPlace as ComponentType<any>}
    />
  );
}

const MAX_ROWS = 300;

/** Returns how many rows must be rendered to include the visible ones. */
function useAnchor<Row>(list: RefObject<FlatList<Row> | null>, props: FlatListProps<Row>): number {
  const {data, keyExtractor, maintainVisibleContentPosition: keepsPlace} = props;
  const renderedData = useRef(data);
  const anchor = useRef<VisibleRow>(undefined);
  let reach = 0;
  if (keepsPlace && data && data !== renderedData.current) {
    const hasKey = (key: string, index: number) => index < data.length && keyExtractor?.(data[index], index) === key;
    // this runs while rendering, so the DOM still shows the rows of the last render
    const place = firstVisibleRow(list.current, keepsPlace.autoscrollToTopThreshold);
    anchor.current = undefined;
    if (place && !hasKey(place.key, place.index)) {
      const index = Array.from(data).findIndex((_, at) => hasKey(place.key, at));
      if (index >= 0) anchor.current = place;
      if (index >= 0 && index < MAX_ROWS) reach = index + place.count;
    }
  }
  useLayoutEffect(() => {
    renderedData.current = data;
    const node = nodeOf(list.current);
    const row = rowsIn(node).find(({dataset}) => dataset.row === anchor.current?.key);
    if (node && row && anchor.current) node.scrollTop = bottomOf(row) - anchor.current.bottom;
    anchor.current = undefined;
  }, [data, list]);
  return reach;
}

const nodeOf = (list: FlatList | null) => list?.getScrollableNode() as HTMLElement | undefined;
const rowsIn = (node?: HTMLElement) =>
  [...((node?.firstElementChild?.children ?? []) as Iterable<HTMLElement>)].filter(({dataset}) => dataset.row);
const bottomOf = (row: HTMLElement) => row.offsetTop + row.offsetHeight;

/** The first visible row. Undefined near the top, where the user wants to see the newest rows. */
function firstVisibleRow(list: FlatList | null, threshold?: number | null): VisibleRow | undefined {
  const node = nodeOf(list);
  if (!node?.clientHeight || node.scrollTop <= (threshold ?? -1)) return undefined;
  const end = node.scrollTop + node.clientHeight;
  const shown = rowsIn(node).filter(row => bottomOf(row) > node.scrollTop && row.offsetTop < end);
  if (!shown.length) return undefined;
  const [{dataset}] = shown;
  const bottom = bottomOf(shown[0]) - node.scrollTop;
  return {key: dataset.row as string, index: Number(dataset.index), bottom, count: shown.length};
}

function CellInPlace({cellKey, index, onLayout, ...props}: Cell) {
  const view = useRef<View>(null);
  const latestOnLayout = useRef(onLayout);
  latestOnLayout.current = onLayout;
  // reports the row's size and position again: for a row with a new `index` the list has only an estimate
  // biome-ignore lint/correctness/useExhaustiveDependencies: only a new `index` needs a new measurement
  useLayoutEffect(() => {
    const {offsetLeft: x, offsetTop: y, offsetWidth: width, offsetHeight: height} = view.current as any;
    latestOnLayout.current?.({nativeEvent: {layout: {x, y, width, height}}});
  }, [index]);
  return <View {...props} {...{dataSet: {row: cellKey, index}}} ref={view} onLayout={onLayout} />;
}
