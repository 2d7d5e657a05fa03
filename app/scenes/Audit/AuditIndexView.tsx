import {FlatList, StyleSheet, View} from 'react-native';
import {LoadFailedView} from '@/app/components/lists/EmptyView';
import {PullRefresh} from '@/app/components/lists/PullRefresh';
import {useFirstLoad} from '@/app/components/lists/useFirstLoad';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {useOnReturn} from '@/app/components/useOnReturn';
import {Colors} from '@/app/constants/Theme';
import {
  UserManageGroupContainer,
  type UserManageGroupProvidedProps,
} from '@/packages/content/containers/UserManageGroupContainer';
import {AuditGroupCell} from './AuditGroupCell';

const AuditIndexScene = () => <UserManageGroupContainer component={AuditIndexView} />;
export default AuditIndexScene;

/** The groups that the user manages, each with the number of pending contributions. */
function AuditIndexView({activeUserId, groups, fetchDatas}: UserManageGroupProvidedProps) {
  const {state, reload} = useFirstLoad(
    // a visitor manages no groups
    async (params: {userId?: string}) => params.userId && fetchDatas(params),
    {userId: activeUserId},
  );
  // the user or another manager may have decided on contributions meanwhile
  useOnReturn(() => {
    if (activeUserId) fetchDatas({userId: activeUserId, noCache: true});
  });
  return (
    <View style={styles.page}>
      <FlatList
        data={groups}
        keyExtractor={({id}, index) => id ?? String(index)}
        renderItem={({item}) => <AuditGroupCell group={item} />}
        ListEmptyComponent={
          state === 'failed' ? <LoadFailedView reload={reload} containerStyle={styles.rest} /> : undefined
        }
        refreshControl={<PullRefresh color={Colors.greyD9} refreshing={state === 'loading'} onRefresh={reload} />}
        contentContainerStyle={styles.content}
        style={styles.list}
      />
      <NavBar title="文章审核中心" showLeftImage />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.bgColor},
  list: {flex: 1},
  content: {flexGrow: 1, gap: 10, paddingTop: 12, paddingBottom: PAGE_PADDING_BOTTOM + 12},
  rest: {flexGrow: 1},
});
