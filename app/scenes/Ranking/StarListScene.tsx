import {StyleSheet, View} from 'react-native';
import {NoDataView} from '@/app/components/lists/NoDataView';
import {PagedList} from '@/app/components/lists/PagedList';
import {useLocalPagination} from '@/app/components/lists/useLocalPagination';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {Colors} from '@/app/constants/Theme';
import {outcome} from '@/packages/common/outcome';
import {ActiveUserContainer, type ActiveUserProvidedProps} from '@/packages/user/containers/ActiveUserContainer';
import {StarListContainer, type StarListProvidedProps} from '@/packages/user/containers/StarListContainer';
import {StarRankCell} from './StarRankCell';

/** Remounts the list when another user signs in, to load which of the authors that user follows. */
const StarListScene = () => <ActiveUserContainer component={ForViewer} />;
export default StarListScene;

const ForViewer = ({activeUserId}: ActiveUserProvidedProps) => (
  <StarListContainer key={activeUserId ?? 'nobody'} component={StarList} />
);

const from = calcuStatFromParam('user', {source: 'ranking', subSource: 'wexaStar', objectId: ''});

/** All users who were chosen as star author, the latest first. A new one is chosen for each term. */
function StarList({starInfoList, fetchTermStars, fetchUserFollowStatus}: StarListProvidedProps) {
  const pages = useLocalPagination<unknown>({
    storedCount: starInfoList.length,
    async fetchPage(page) {
      const answer = await outcome(fetchTermStars, {page, pagingMode: page ? 'pullLoad' : 'pageLoad'});
      if (!answer.ok || !answer.value) throw answer;
      const {length, starInfos} = answer.value;
      const targetUserIds = starInfos.flatMap(({starUserId}) => starUserId ?? []);
      if (targetUserIds.length) fetchUserFollowStatus({targetUserIds, type: 'user'});
      return Array.from({length});
    },
  });
  return (
    <View style={styles.page}>
      <PagedList
        pages={{...pages, rows: starInfoList}}
        empty={<NoDataView emptyText="暂无数据" containerStyle={styles.empty} />}
        keyExtractor={({starInfo}, index) => starInfo.id ?? String(index)}
        renderItem={({item, index}) => (
          <StarRankCell starUser={item} from={from} containerStyle={[styles.card, index === 0 && styles.first]} />
        )}
      />
      <NavBar title="WEXA之星" showLeftImage />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.bgColor},
  empty: {flex: 1, justifyContent: 'center'},
  card: {marginHorizontal: 8, marginTop: 8},
  first: {marginTop: 12},
});
