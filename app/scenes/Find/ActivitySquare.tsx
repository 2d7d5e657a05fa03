import {useRef} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {NoDataView} from '@/app/components/lists/NoDataView';
import {PagedList} from '@/app/components/lists/PagedList';
import {useLocalPagination} from '@/app/components/lists/useLocalPagination';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {Colors, Sizes} from '@/app/constants/Theme';
import {outcome} from '@/packages/common/outcome';
import {
  GroupListContainer,
  type GroupListProps,
  type GroupListProvidedProps,
} from '@/packages/content/containers/GroupListContainer';
import {ActivityCell} from './ActivityCell';
import {activityRows} from './activitySections';

export interface ActivitySquareProps extends Partial<Pick<GroupListProps, 'dataType' | 'groupType'>> {
  title?: string;
}

/** Lists all activities of the platform. */
export const ActivitySquareContainer = (own: ActivitySquareProps) => (
  <GroupListContainer component={ActivityListView} dataType="activityList" groupType="activity" {...own} />
);

const COUNT = 20;

function ActivityListView({groups, fetchDatas}: GroupListProvidedProps) {
  const total = useRef(0);
  const pages = useLocalPagination<unknown>({
    storedCount: groups?.length ?? 0,
    async fetchPage(page) {
      const answer = await outcome(fetchDatas, {page, count: COUNT, noCache: true});
      // a failed request can also end without a value
      if (!answer.ok || !answer.value) throw answer;
      total.current = answer.value.totalCnt;
      return answer.value.datas.groupList;
    },
    isLast: page => total.current < COUNT || page.length < COUNT,
  });
  const rows = activityRows(groups ?? []);
  return (
    <View style={styles.page}>
      <PagedList
        // `pages.rows` has only the loaded pages; the store also has the activities of an earlier visit
        pages={{...pages, rows}}
        empty={<NoDataView containerStyle={styles.empty} />}
        stickyHeaderIndices={rows.flatMap((row, index) => ('title' in row ? [index] : []))}
        keyExtractor={row => ('title' in row ? row.title : String(row.group.id))}
        renderItem={({item}) =>
          'title' in item ? (
            <Text accessibilityRole="header" style={styles.title}>
              {item.title}
            </Text>
          ) : (
            <ActivityCell {...item} cover={item.group.bannerImg || item.group.coverImage} />
          )
        }
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, width: PAGE_WIDTH, backgroundColor: Colors.bgColor},
  title: {
    height: 46,
    paddingLeft: 15,
    lineHeight: 46,
    fontSize: Sizes.font14,
    color: Colors.text75,
    backgroundColor: Colors.white,
  },
  empty: {flex: 1, justifyContent: 'center'},
});
