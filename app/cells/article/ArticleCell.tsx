import {memo} from 'react';
import {StyleSheet} from 'react-native';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {Sizes} from '@/app/constants/Theme';
import {osName} from '@/app/platform/os';
import type {DateInput} from '@/app/services/times';
import type {ActionParams} from '@/packages/common/params';
import type {ContributionRemoval} from '@/packages/content/actions/contributions';
import {runWithToast} from '../runWithToast';
import {ArticleCard} from './ArticleCard';
import type {ArticleCellProps, ArticleSheetActions} from './ArticleFrame';

type Operation<P> = (params: ActionParams<P>) => unknown;

declare module '@/app/components/lists/cell' {
  interface CellOperations {
    contributeArticleIntoGroups?: Operation<{
      feedId: string;
      feedType: 'article';
      currentUserId?: string;
      groups: {groupId: string; groupUserId?: string}[];
    }>;
    deleteContributions?: Operation<ContributionRemoval>;
  }

  interface PassedProps {
    /** The group that the list belongs to. */
    groupId?: string;
    /** `abstUser` is the id of the group's own account. */
    groupInfo?: {abstUser?: string};
    /** The user or group account whose list is shown. */
    userId?: string;
  }
}

interface Row extends ArticleCellProps {
  pubTime?: DateInput;
  createdAt?: DateInput;
  /** The id of the article's entry in the group. */
  statusId?: string;
}

const ask = (bodyText: string, onConfirm: () => void) => showDialog({headerText: '提示', bodyText, onConfirm});

const recommend = ({feed, activeUserId, config, passedProps, operations}: Row) =>
  runWithToast(
    operations?.contributeArticleIntoGroups,
    {
      feedId: feed?.id ?? '',
      feedType: 'article',
      currentUserId: activeUserId ?? config?.activeUserId,
      groups: [{groupId: passedProps?.groupId ?? '', groupUserId: passedProps?.groupInfo?.abstUser}],
    },
    {success: '推荐文章成功', failure: '推荐文章失败'},
  );

const cancelRecommendation = ({feed, statusId, passedProps, operations}: Row) =>
  ask('确定不再推荐该文章吗?', () => {
    const {groupId = '', userId} = passedProps ?? {};
    runWithToast(
      operations?.deleteContributions,
      {
        platform: osName,
        isReceiver: true,
        statuses: [{statusId: statusId ?? '', feedType: 'article', feedId: feed?.id ?? ''}],
        inboxType: 'groupRecommendation',
        userId,
        groupId,
      },
      {success: '取消推荐成功', failure: '取消推荐失败'},
    );
  });

const remove = ({feed, passedProps, operations}: Row) =>
  ask('确定删除该文章吗?', () => {
    runWithToast(
      operations?.deleteContributionByFeedId,
      {inboxType: 'default', feedId: feed?.id ?? '', groupId: passedProps?.groupId ?? ''},
      {success: '删除成功', failure: '删除失败'},
    );
  });

const sheet: ArticleSheetActions = {推荐文章: recommend, 取消推荐: cancelRecommendation, 移除文章: remove};

/** An article in the lists of schools and tags, and in full rankings. */
const ArticleCell = memo((cell: Row) => (
  <ArticleCard
    cell={cell}
    pubTime={cell.pubTime || cell.createdAt}
    sheet={sheet}
    titleStyle={styles.title}
    divider="between"
  />
));
export default ArticleCell;

const styles = StyleSheet.create({title: {fontSize: Sizes.font19}});
