import type {SceneProps} from '@/app/router';
import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import {GroupContainer} from '@/packages/content/containers/GroupContainer';
import {ColumnDetailView} from './detail/ColumnDetailView';
import {GroupDetailView} from './detail/GroupDetailView';
import {injectedActions, injectedProps} from './groupPage';

/** Columns have a page of their own. */
export default function GroupDetailScene(props: SceneProps['GROUP_DETAIL_VIEW']) {
  if (!props.groupType) console.error('跳转Group Detail 需要转gruopType');
  const groupType = props.groupType as GroupSubType | undefined;
  const given = {...props, groupType, getMembDetailInfo: true, injectedProps, injectedActions};
  if (groupType === 'interest') return <GroupContainer key={props.groupId} {...given} component={ColumnDetailView} />;
  return <GroupContainer key={props.groupId} {...given} component={GroupDetailView} />;
}
