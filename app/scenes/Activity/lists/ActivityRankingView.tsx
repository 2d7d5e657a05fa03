import {PageContent} from '@/app/components/lists/PageContent';
import type {ListPropsOf} from '@/app/components/lists/pageConfig';
import type {SceneProps} from '@/app/router/sceneTable';
import {RankListContainer} from '@/packages/content/containers/RankListContainer';
import {ActivityListLayout} from './ActivityListLayout';
import {activityListAttribution, articleListConfig} from './articleListConfig';

type RankingProps = SceneProps['ACTIVITY_RANKING_LIST'];

/** Ranks the articles of an activity: by likes if `rightType` is "hotView", otherwise by stars. */
const ActivityRankingView = ({title = '人气排行榜', ...props}: RankingProps) => (
  <ActivityListLayout title={title}>
    <ActivityRankingList {...props} />
  </ActivityListLayout>
);
export default ActivityRankingView;

function ActivityRankingList({rightType, groupId}: Omit<RankingProps, 'title'>) {
  const rule = rightType === 'hotView' ? 'rankByLikeDegree' : 'rankByGroupFeedStar';
  return (
    <RankListContainer
      key={rule}
      component={PageContent<ListPropsOf<typeof RankListContainer, 'from' | 'rightType'>>}
      type="RANK_GROUP_ARTICLE"
      period="All"
      rule={rule}
      groupId={groupId}
      rightType={rightType}
      from={activityListAttribution(groupId)}
      pageConfig={articleListConfig}
    />
  );
}
