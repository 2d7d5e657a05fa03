import {type Ref, useState} from 'react';
import {StyleSheet} from 'react-native';
import {EmptyView, LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {RefreshScrollView} from '@/app/components/lists/RefreshScrollView';
import {PAGE_HEIGHT, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {useHandle} from '@/app/components/useHandle';
import {Colors} from '@/app/constants/Theme';
import {fetchFindRankAchvData, fetchOrBypassCache} from '@/app/services/AchvDataApi';
import type {RankBoard} from '@/app/services/rankBoard';
import type {ActiveUserProvidedProps} from '@/packages/user/containers/ActiveUserContainer';
import {RankingSections} from './RankingSections';

export interface RankingBoardHandle {
  refreshDatas(): Promise<void>;
}

interface RankingBoardProps extends Pick<ActiveUserProvidedProps, 'fetchUserFollowStatus'> {
  tabLabel: string;
  activeUserId?: string;
  ref?: Ref<RankingBoardHandle>;
}

const NOTHING: Partial<RankBoard> = {};

/** All rankings, each with its top rows. They load when the parent calls `refreshDatas`. */
export function RankingBoardView({activeUserId, fetchUserFollowStatus, ref}: RankingBoardProps) {
  const [data, setData] = useState(NOTHING);
  const [state, setState] = useState<'loading' | 'ready' | 'failed'>('loading');

  async function refreshDatas() {
    try {
      const board = await fetchOrBypassCache(fetchFindRankAchvData, {});
      const columns = board.hotColumn.map(({objectId}) => objectId);
      const authors = board.activeAuthors.flatMap(({userId}) => userId ?? []);
      if (columns.length) fetchUserFollowStatus({targetUserIds: columns, type: 'group'});
      if (authors.length) fetchUserFollowStatus({targetUserIds: authors, type: 'user'});
      setData(board);
      setState('ready');
    } catch {
      setState('failed');
    }
  }
  useHandle(ref, {refreshDatas});
  const reload = () => {
    setState('loading');
    refreshDatas();
  };

  const isEmpty = !Object.values(data).some(rows => rows.length);
  return (
    <RefreshScrollView refreshDatas={refreshDatas} style={styles.page}>
      {/* mounted before the data has loaded: mounting with data would repeat the follow requests of `refreshDatas` */}
      <RankingSections data={data} activeUserId={activeUserId} fetchUserFollowStatus={fetchUserFollowStatus} />
      {state === 'loading' && <LoadingView style={styles.loading} />}
      {isEmpty && state === 'failed' && <LoadFailedView reload={reload} />}
      {isEmpty && state === 'ready' && <EmptyView />}
    </RefreshScrollView>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, width: PAGE_WIDTH, backgroundColor: Colors.white},
  loading: {height: PAGE_HEIGHT - 0.4 * PAGE_WIDTH - 44},
});
