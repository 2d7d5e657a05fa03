import {type ComponentType, type Ref, type RefObject, useImperativeHandle, useLayoutEffect, useRef} from 'react';
import {FlatList, type FlatListProps, View} from 'react-native';

interface Place {
  key: string;
  index: number;
  /** Below the upper edge of the page; the foot of a row stays, while its head may lose a date. */
  bottom: number;
  /** How many rows show, this one among them. */
  count: number;
}

interface Cell {
  cellKey: string;
  index: number;
  onLayout?: (event: object) => void;
}

/** Browsers' lists don't know `maintainVisibleContentPosition`: here what one reads stays when rows come in above. */
export function PlacedList<Row>({ref, ...props}: FlatListProps<Row> & {ref?: Ref<FlatList<Row>>}) {
  const {maintainVisibleContentPosition: keepsPlace, initialNumToRender = 10} = props;
  const list = useRef<FlatList<Row>>(null);
  useImperativeHandle(ref, () => list.current as FlatList<Row>, []);
  const reach = useKeptPlace(list, props);
  if (!keepsPlace) return <FlatList {...props} ref={list} />;
  return (
    <FlatList
      {...props}
      ref={list}
      initialNumToRender={Math.max(initialNumToRender, reach)}
      CellRendererComponent={CellInPlace as ComponentType<any>}
    />
  );
}

const FARTHEST = 300;

/** Answers how many rows must be drawn, for those that show to be among them. */
function useKeptPlace<Row>(list: RefObject<FlatList<Row> | null>, props: FlatListProps<Row>): number {
  const {data, keyExtractor, maintainVisibleContentPosition: keepsPlace} = props;
  const drawn = useRef(data);
  const kept = useRef<Place>(undefined);
  let reach = 0;
  if (keepsPlace && data && data !== drawn.current) {
    const hasKey = (key: string, index: number) => index < data.length && keyExtractor?.(data[index], index) === key;
    // the page still shows the rows as they were
    const place = firstPlace(list.current, keepsPlace.autoscrollToTopThreshold);
    kept.current = undefined;
    if (place && !hasKey(place.key, place.index)) {
      const index = Array.from(data).findIndex((_, at) => hasKey(place.key, at));
      if (index >= 0) kept.current = place;
      if (index >= 0 && index < FARTHEST) reach = index + place.count;
    }
  }
  useLayoutEffect(() => {
    drawn.current = data;
    const node = nodeOf(list.current);
    const row = rowsIn(node).find(({dataset}) => dataset.row === kept.current?.key);
    if (node && row && kept.current) node.scrollTop = bottomOf(row) - kept.current.bottom;
    kept.current = undefined;
  }, [data, list]);
  return reach;
}

const nodeOf = (list: FlatList | null) => list?.getScrollableNode() as HTMLElement | undefined;
const rowsIn = (node?: HTMLElement) =>
  [...((node?.firstElementChild?.children ?? []) as Iterable<HTMLElement>)].filter(({dataset}) => dataset.row);
const bottomOf = (row: HTMLElement) => row.offsetTop + row.offsetHeight;

/** The first row that shows; none where the newest ones are what people came for. */
function firstPlace(list: FlatList | null, threshold?: number | null): Place | undefined {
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
  const tell = useRef(onLayout);
  tell.current = onLayout;
  // the list only guesses where a row stands that had another number when it was measured
  // biome-ignore lint/correctness/useExhaustiveDependencies: for each number once
  useLayoutEffect(() => {
    const {offsetLeft: x, offsetTop: y, offsetWidth: width, offsetHeight: height} = view.current as any;
    tell.current?.({nativeEvent: {layout: {x, y, width, height}}});
  }, [index]);
  return <View {...props} {...{dataSet: {row: cellKey, index}}} ref={view} onLayout={onLayout} />;
}
