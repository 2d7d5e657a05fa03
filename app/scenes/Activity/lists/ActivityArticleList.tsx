import {PageContent} from '@/app/components/lists/PageContent';
import type {ListPropsOf, PageConfig} from '@/app/components/lists/pageConfig';
import {passThrough} from '@/app/components/lists/passThrough';
import {ActivityFeedsContainer} from '@/packages/content/containers/ActivityFeedsContainer';
import type {PreviewStatusMenu, ScoreMenu} from './ActivityArticleMenus';
import {activityListAttribution, articleListConfig} from './articleListConfig';

interface ActivityArticleListProps {
  groupId: string;
  rightType: string;
  commentMenuValue: PreviewStatusMenu['value'];
  scoreMenuValue: ScoreMenu['value'];
}

type Articles = ListPropsOf<typeof ActivityFeedsContainer, 'from' | 'rightType' | 'isGroupOwner' | 'isSysAdmin'>;

const pageConfig: PageConfig<Articles> = {
  ...articleListConfig,
  actionSheetOptions: ['移除文章', '取消'],
  listCellOpers: passThrough('deleteActivityFeed'),
  listCellProps: {...passThrough('from', 'rightType', 'isGroupOwner', 'isSysAdmin'), groupId: 'activityId'},
};

export function ActivityArticleList({groupId, rightType, commentMenuValue, scoreMenuValue}: ActivityArticleListProps) {
  const filter = {reviewStatus: commentMenuValue, ...scoreMenuValue};
  return (
    <ActivityFeedsContainer
      component={PageContent<Articles>}
      activityId={groupId}
      rightType={rightType}
      from={activityListAttribution(groupId)}
      {...filter}
      pageConfig={{...pageConfig, fetchDataParams: {...filter, groupId}}}
    />
  );
}
