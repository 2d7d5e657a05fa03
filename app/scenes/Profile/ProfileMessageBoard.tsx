import {useEffect} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {byName} from '@/app/components/lists/byName';
import {PageContent} from '@/app/components/lists/PageContent';
import type {RefreshListViewHandle} from '@/app/components/lists/RefreshListView';
import {ListViewLocations} from '@/app/constants/listLocations';
import {Colors, Sizes} from '@/app/constants/Theme';
import {MemoizeCommentListContainer} from '@/packages/content/containers/MemoizeCommentListContainer';
import type {Comments} from '../Comment/CommentsInside';
import type {useCommenting} from '../Comment/useCommenting';
import type {ProfileProps} from './profileProps';

interface ProfileMessageBoardProps extends Omit<ReturnType<typeof useCommenting>, 'commentInput'> {
  page: ProfileProps;
  getListRef: (list: RefreshListViewHandle | null) => void;
}

/** What others tell a teacher, with the answers. */
export function ProfileMessageBoard({page, getListRef, onOpenComment, onOpenOperation}: ProfileMessageBoardProps) {
  const {userId = '', userDetail, from} = page;
  const user = {id: userId, type: 'user'} as const;
  // biome-ignore lint/correctness/useExhaustiveDependencies: a look counts once
  useEffect(() => {
    page.fetchCommentParentDetailInfo({parentInfo: user, from});
  }, []);
  return (
    <View style={styles.page}>
      <Text style={styles.title}>留言板({userDetail?.totalCommentCount || 0}条)</Text>
      <MemoizeCommentListContainer
        component={PageContent<Comments>}
        parentInfo={user}
        notifyPayload={user}
        from={from}
        scrollEnabled={false}
        manuallyLoadMore
        getListRef={getListRef}
        footerStyle={styles.footer}
        pageConfig={{
          listPropName: 'datas',
          hideSeperator: true,
          disableRefreshControl: true,
          location: ListViewLocations.COMMENT_LIST,
          loadingStyle: styles.loading,
          empty: {emptyType: 'EMPTY_CONTRIBUTE', desc: '暂时没有内容', containerStyle: styles.empty},
          listCellOpers: {...byName('like', 'unlike', 'deleteComment'), onOpenComment, onOpenOperation},
          listCellProps: byName('parentInfo', 'notifyPayload', 'haveDeleteCommentPerm', 'from'),
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {backgroundColor: Colors.white},
  title: {padding: 15, fontSize: Sizes.font15, fontWeight: 'bold', color: Colors.mainTextColor},
  loading: {height: 200},
  empty: {paddingTop: 60},
  // clear of the bar that one writes in
  footer: {marginBottom: 60, backgroundColor: Colors.white},
});
