import {memo} from 'react';
import {StyleSheet, View} from 'react-native';
import {Divider, RightDivider} from '@/app/components/Divider';
import {openActionSheetWith} from '@/app/components/menus/actionSheet';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {withLoadingOverlay} from '@/app/components/overlays/withLoadingOverlay';
import {SubCategories} from '@/app/constants/AppConfigTables';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {Colors} from '@/app/constants/Theme';
import {open} from '@/app/router';
import type {DateInput} from '@/app/services/times';
import type {ActionParams} from '@/packages/common/params';
import {runWithToast} from '../runWithToast';
import type {ArticleCellProps} from './ArticleFrame';
import {
  askToPublish,
  confirmDeletionIfUnused,
  isUsedByOthers,
  openPublicPublish,
  PARTIAL_DELETION_TEXT,
} from './ownArticles';
import StandardArticleCell from './StandardArticleCell';

declare module '@/app/components/lists/cell' {
  interface CellOperations {
    destroyFeed?: (params: ActionParams<{feedId: string; creatorId?: string}>) => unknown;
    fetchFeedUsage?: (params: {feedId: string}) => unknown;
  }
}

interface Row extends ArticleCellProps {
  pubTime?: DateInput;
}

const failure = '删除失败';

function remove(row: Row): unknown {
  const {feed = {}, creator, operations} = row;
  const {id: feedId = '', active} = feed;
  if (active === 2) return showToast({text: '如需彻底删除 请联系管理员'});
  if (!isUsedByOthers(feed)) {
    return confirmDeletionIfUnused(
      operations?.fetchFeedUsage,
      feedId,
      () =>
        withLoadingOverlay(
          runWithToast(operations?.destroyFeed, {feedId, creatorId: creator?.id}, {success: '彻底删除成功', failure}),
        ),
      usage => remove({...row, feed: {...feed, ...usage}}),
    );
  }
  return showDialog({
    headerText: '小提示',
    bodyText: PARTIAL_DELETION_TEXT,
    confirmText: '确认删除',
    onConfirm: () => {
      withLoadingOverlay(runWithToast(operations?.deleteFeed, {feedId, active: 2}, {success: '删除成功', failure}));
    },
  });
}

const publish = ({feed = {}}: Row) =>
  feed.subCategory === SubCategories.HOMEWORK ? openPublicPublish(feed) : askToPublish(feed);

function openSheet(row: Row) {
  const entries: [string, () => unknown][] = [['删除文章', () => remove(row)]];
  if (row.feed?.privacy) entries.unshift(['公开发布', () => publish(row)]);
  openActionSheetWith(entries);
}

/** One of the user's own private articles, or a text that he handed in as homework. */
const PrivacyArticleCell = memo((row: Row) => {
  const {feed, creator, pubTime, activeUserId, passedProps} = row;
  if (!feed?.id) return null;
  const openArticle = () =>
    open('FEED_DETAIL', {
      feedType: 'article',
      feedId: feed.id ?? '',
      from: calcuStatFromParam('feed', passedProps?.from),
    });
  return (
    <View style={styles.row}>
      <StandardArticleCell
        feedId={feed.id}
        creatorId={creator?.id}
        pubTime={pubTime}
        activeUserId={activeUserId}
        onPress={openArticle}
        onLongPress={() => openSheet(row)}
      />
      {passedProps?.isLastRow ? <Divider /> : <RightDivider />}
    </View>
  );
});
export default PrivacyArticleCell;

const styles = StyleSheet.create({row: {backgroundColor: Colors.white}});
