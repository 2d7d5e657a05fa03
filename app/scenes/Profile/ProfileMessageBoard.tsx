import {useEffect} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {PageContent} from '@/app/components/lists/PageContent';
import {passThrough} from '@/app/components/lists/passThrough';
import type {RefreshListViewHandle} from '@/app/components/lists/RefreshListView';
import {ListViewLocations} from '@/app/constants/listLocations';
import {Colors, Sizes} from '@/app/constants/Theme';
import {MemoizeCommentListContainer} from '@/packages/content/containers/MemoizeCommentListContainer';
import type {CommentListViewProps} from '../Comment/EmbeddedComments';
import type {useCommenting} from '../Comment/useCommenting';
import type {ProfileProps} from './profileProps';

interface ProfileMessageBoardProps extends Omit<ReturnType<typeof useCommenting>, 'commentInput'> {
  page: ProfileProps;
  getListRef: (list: RefreshListViewHandle | null) => void;
}

/** The messages that users have left for a teacher, with the replies. */
export function ProfileMessageBoard({page, getListRef, onOpenComment, onOpenOperation}: ProfileMessageBoardProps) {
  const {userId = '', userDetail, from} = page;
  const user = {id: userId, type: 'user'} as const;
  // biome-ignore lint/correctness/useExhaustiveDependencies: report each visit once
  useEffect(() => {
    page.fetchCommentParentDetailInfo({parentInfo: user, from});
  }, []);
  return (
    <View style={styles.page}>
      <Text style={styles.title}>留言板({userDetail?.totalCommentCount || 0}条)</Text>
      <MemoizeCommentListContainer
        component={PageContent<CommentListViewProps>}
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
          listCellOpers: {...passThrough('like', 'unlike', 'deleteComment'), onOpenComment, onOpenOperation},
          listCellProps: passThrough('parentInfo', 'notifyPayload', 'haveDeleteCommentPerm', 'from'),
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
  // room for the input bar, which covers the end of the list
  footer: {marginBottom: 60, backgroundColor: Colors.white},
});
