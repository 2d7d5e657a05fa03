import {useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {countOrDash} from '@/app/components/lists/countOrDash';
import {EmptyView, type EmptyViewProps, LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {RefreshListView} from '@/app/components/lists/RefreshListView';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {TabBar} from '@/app/components/tabs/TabBar';
import type {Attribution} from '@/app/constants/attribution';
import {Colors} from '@/app/constants/Theme';
import type {CorpusWriter} from '@/packages/common/contract/corpora';
import {outcome} from '@/packages/common/outcome';
import type {CorpusUsersProvidedProps} from '@/packages/content/containers/CorpusUsersContainer';
import {useRequest} from '../../Library/useRequest';
import {PublisherRow} from './PublisherRow';

interface PublishArtByUserViewProps extends Pick<CorpusUsersProvidedProps, 'fetchDatas'> {
  isAdmin?: boolean;
  activeUserId?: string;
  from?: Attribution;
}

export function PublishArtByUserView({fetchDatas, ...viewer}: PublishArtByUserViewProps) {
  const [tabIndex, setTabIndex] = useState(0);
  const {answer: data, ...load} = useRequest(async () => {
    const result = await outcome(fetchDatas, {});
    if (!result.ok || !result.value) throw result;
    return result.value;
  });
  const {publishUsers = [], publishCount, nonPublishUsers = [], nonPublishCount} = data ?? {};
  const tabs = [{text: `已发文 (${countOrDash(publishCount)})`}, {text: `未发文 (${countOrDash(nonPublishCount)})`}];
  return (
    <View style={styles.page}>
      <TabBar tabs={tabs} activeTab={tabIndex} onTabClicked={(_tab, index) => setTabIndex(index)} />
      {load.isLoading && <LoadingView />}
      {load.hasFailed && <LoadFailedView reload={load.reload} containerStyle={styles.rest} />}
      {data && (
        <>
          <Users {...viewer} users={publishUsers} empty={NOBODY_WROTE} isShown={tabIndex === 0} />
          <Users {...viewer} users={nonPublishUsers} empty={ALL_WROTE} isShown={tabIndex === 1} />
        </>
      )}
      <NavBar title="发文用户" showLeftImage containerStyle={styles.bar} />
    </View>
  );
}

const NOBODY_WROTE: EmptyViewProps = {emptyType: 'DEFAULT_NO_CONTENT', desc: '很明显，一个发文用户都没有'};
const ALL_WROTE: EmptyViewProps = {emptyType: 'EMPTY_VERY_GOOD', desc: '班级很棒，成员发文很活跃'};

interface UsersProps extends Omit<PublishArtByUserViewProps, 'fetchDatas'> {
  users: CorpusWriter[];
  empty: EmptyViewProps;
  isShown: boolean;
}

/** The list of one tab. While the other tab shows, this list is only hidden, so that it keeps its scroll position. */
const Users = ({users, empty, isShown, ...viewer}: UsersProps) => (
  <View style={isShown ? styles.rest : styles.hidden}>
    {users.length ? (
      <RefreshListView
        data={users}
        keyExtractor={({userId}, index) => userId || String(index)}
        renderItem={({item}) => <PublisherRow user={item} {...viewer} />}
        hideSeperator
        disableRefreshControl
      />
    ) : (
      <EmptyView {...empty} containerStyle={[styles.rest, styles.empty]} />
    )}
  </View>
);

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.bgColor},
  bar: {backgroundColor: Colors.navBarColorGreen},
  rest: {flex: 1},
  hidden: {display: 'none'},
  empty: {paddingTop: 100},
});
