import {FlatList, StyleSheet, View} from 'react-native';
import {LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {NoDataView} from '@/app/components/lists/NoDataView';
import {useFirstLoad} from '@/app/components/lists/useFirstLoad';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {Colors} from '@/app/constants/Theme';
import {open, type SceneProps} from '@/app/router';
import type {GroupListProvidedProps} from '@/packages/content/containers/GroupListContainer';
import {type BannerGroup, GroupBannerCard} from './GroupBannerCard';

type GroupListProps = SceneProps['RECOMMEND_SPECIAL_COLUMN'] & GroupListProvidedProps;

const openExpired = () =>
  open('RECOMMEND_SPECIAL_COLUMN', {
    dataType: 'activityList',
    groupType: 'activity',
    title: '查看往期',
    expiredFlag: true,
  });

/** A list of groups, each shown as a banner. */
export function GroupListView({title, dataType, expiredFlag, ...list}: GroupListProps) {
  const hasExpired = dataType === 'activityList' && !expiredFlag;
  return (
    <View style={styles.page}>
      <Banners expiredFlag={expiredFlag} {...list} />
      <NavBar
        title={title}
        showLeftImage
        {...(hasExpired && {showRightText: true, rightText: '查看往期', rightClickEvent: openExpired})}
      />
    </View>
  );
}

function Banners({
  groups: storedGroups,
  expiredFlag,
  fetchDatas,
}: Pick<GroupListProps, 'groups' | 'expiredFlag' | 'fetchDatas'>) {
  const all = [...(storedGroups ?? [])] as BannerGroup[];
  // the list of running activities also contains ended ones
  const groups = expiredFlag ? all : all.filter(({status}) => status !== 'expired');
  const {state, reload} = useFirstLoad(fetchDatas, {});
  const isLoading = state === 'loading';
  if (!groups.length) {
    if (isLoading) return <LoadingView />;
    if (state === 'failed') return <LoadFailedView reload={reload} containerStyle={styles.rest} />;
    return <NoDataView containerStyle={styles.empty} />;
  }
  if (isLoading) return null;
  return (
    <FlatList
      data={groups}
      keyExtractor={({id}, index) => id ?? String(index)}
      renderItem={({item}) => <GroupBannerCard group={item} isExpired={expiredFlag} />}
      contentContainerStyle={styles.content}
    />
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.white},
  rest: {flexGrow: 1},
  empty: {flex: 1, justifyContent: 'center'},
  content: {gap: 12, padding: 15, paddingBottom: 15 + PAGE_PADDING_BOTTOM},
});
