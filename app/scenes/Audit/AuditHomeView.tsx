import {useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {type TabPageLabel, TabView} from '@/app/components/tabs/TabView';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {PLATE, SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {Colors} from '@/app/constants/Theme';
import {open, type SceneProps} from '@/app/router';
import {truncate} from '@/app/services/CommonUtils';
import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import type {SimpleGroupProvidedProps} from '@/packages/content/containers/SimpleGroupContainer';
import {useGroupDetail} from '../Group/useGroupDetail';
import {AuditList} from './AuditList';
import {AuditTabs, initialTabState, refreshTab, type StarFilter} from './auditTabs';

type AuditHomeProps = Omit<SceneProps['AUDIT_HOME'], 'group'> & SimpleGroupProvidedProps;

const LONGEST_TITLE = 8;

const titleOf = ({groupName, group}: AuditHomeProps) => {
  const title = groupName || group.name || '文章审核';
  return title.length > LONGEST_TITLE ? `${truncate(title, LONGEST_TITLE)}...` : title;
};

function jumpToGroup({groupId, group: {subType, name}}: AuditHomeProps) {
  const from = {source: 'approveCenter', subSource: '', objectId: groupId};
  const shared = {groupId, groupType: subType, type: 'pushOrPop'} as const;
  if (subType === PLATE) {
    open('PLATE_HOME_VIEW', {...shared, plateName: name, from: calcuStatFromParam('plate', from)});
  } else if (subType === SPECIAL_COLUMN) {
    open('GROUP_DETAIL_VIEW', {...shared, from: calcuStatFromParam('column', from)});
  }
}

/** The contributions to a group: pending, approved, rejected and recommended ones. */
export function AuditHomeView({group: stored, ...opened}: AuditHomeProps) {
  const {groupId, groupType, groupName} = opened;
  // a notice can open the page before the group is loaded
  const group = stored.id ? stored : {...stored, id: groupId, subType: groupType as GroupSubType, name: groupName};
  const props = {...opened, group};
  useGroupDetail(opened);
  const [activeTab, setActiveTab] = useState(0);
  const [lists, setLists] = useState(initialTabState);
  const [innerTabType, setInnerTabType] = useState<StarFilter>('all');
  const onTabClicked = (index: number) => {
    setLists(old => refreshTab(old, index));
    setActiveTab(index);
  };
  return (
    <View style={styles.page}>
      <TabView tabType="person" activeTab={activeTab} onTabClicked={(_, index) => onTabClicked(index)}>
        {AuditTabs.map(({text, type, analPayload, empty, key}) => (
          <Pane key={type} tabLabel={text} analPayload={analPayload}>
            <AuditList
              type={type}
              listKey={lists[key]}
              emptyText={empty}
              groupId={groupId}
              groupType={groupType}
              group={group}
              innerTabType={innerTabType}
              onFilter={setInnerTabType}
            />
          </Pane>
        ))}
      </TabView>
      <NavBar
        title={titleOf(props)}
        showLeftImage
        showRightText
        rightText={group.subType === PLATE ? '进入版块' : '进入专栏'}
        rightClickEvent={() => jumpToGroup(props)}
      />
    </View>
  );
}

const Pane = ({children}: TabPageLabel & {children: React.ReactNode}) => <View style={styles.pane}>{children}</View>;

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.white},
  pane: {flex: 1},
});
