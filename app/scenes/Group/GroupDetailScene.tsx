import type {SceneProps} from '@/app/router';
import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import {ColumnDetailView} from './detail/ColumnDetailView';
import {GroupDetailView} from './detail/GroupDetailView';
import {GroupPageContainer} from './GroupPageContainer';

export default function GroupDetailScene(props: SceneProps['GROUP_DETAIL_VIEW']) {
  if (!props.groupType) console.error('跳转Group Detail 需要转gruopType');
  const groupType = props.groupType as GroupSubType | undefined;
  const given = {...props, groupType};
  if (groupType === 'interest') return <GroupPageContainer {...given} component={ColumnDetailView} />;
  return <GroupPageContainer {...given} component={GroupDetailView} />;
}
