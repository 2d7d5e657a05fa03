import {type ReactNode, type Ref, useState} from 'react';
import {ActivityIndicator, StyleSheet} from 'react-native';
import {EmptyView, LoadFailedView} from '@/app/components/lists/EmptyView';
import {useHandle} from '@/app/components/useHandle';
import {EMPTY_NO_FOLLOW} from '@/app/constants/EmptyStateTypes';
import {Colors} from '@/app/constants/Theme';
import {outcome} from '@/packages/common/outcome';

export interface RankStripHandle {
  refreshDatas(asked: {noCache: boolean}): Promise<void>;
}

interface RankStripProps<Row> {
  datas: Iterable<Row>;
  fetchDatas: (params: any) => unknown;
  params?: object;
  renderRow: (row: Row, index: number) => ReactNode;
  ref?: Ref<RankStripHandle>;
}

const SHOWN = 3;

/** The top rows of a ranking. Stored rows show while newer ones load. */
export function RankStrip<Row>({datas, fetchDatas, params, renderRow, ref}: RankStripProps<Row>) {
  const [loading, setLoading] = useState(true);
  const [hasFailed, setFailed] = useState(false);
  async function refreshDatas(asked: {noCache: boolean}) {
    setLoading(true);
    // "pageLoad" replaces the stored rows; otherwise those that have left the ranking would remain
    const {ok} = await outcome(fetchDatas, {pagingMode: 'pageLoad', ...params, ...asked});
    setFailed(!ok);
    setLoading(false);
  }
  useHandle(ref, {refreshDatas});
  const rows = [...datas].slice(0, SHOWN);
  if (rows.length) return rows.map(renderRow);
  if (loading) return <ActivityIndicator size="small" color={Colors.greyD9} style={styles.loading} />;
  const look = {emptyType: EMPTY_NO_FOLLOW, containerStyle: styles.empty} as const;
  return hasFailed ? (
    <LoadFailedView {...look} reload={() => refreshDatas({noCache: true})} />
  ) : (
    <EmptyView {...look} desc="暂时没内容" />
  );
}

const styles = StyleSheet.create({
  loading: {marginVertical: 20},
  empty: {paddingTop: 40, paddingBottom: 20},
});
