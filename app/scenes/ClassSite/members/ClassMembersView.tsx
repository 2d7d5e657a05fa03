import {useMemo, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {NoDataView} from '@/app/components/lists/NoDataView';
import {choicesOf, DropLabel, DropMenu} from '@/app/components/menus/DropMenu';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {SearchFieldButton} from '@/app/components/SearchFieldButton';
import {Colors} from '@/app/constants/Theme';
import {open, type SceneProps} from '@/app/router';
import {memberSortByRule} from '@/app/services/SortUtils';
import type {GroupProvidedProps} from '@/packages/content/containers/GroupContainer';
import {ClassMemberList} from './ClassMemberList';
import {ClassStarHeader} from './ClassStarHeader';
import {dateNames, rankNames, rankValues} from './classMembers';
import {useClassMembers} from './useClassMembers';

export type ClassMembersProps = GroupProvidedProps & SceneProps['CLASS_MEMBERS'];

const menus = {rank: choicesOf(rankNames), date: choicesOf(dateNames)};
type MenuType = keyof typeof menus;

export function ClassMembersView(props: ClassMembersProps) {
  const {groupId, siteClassStar, isGroupMember} = props;
  const {members, state, reload, refresh} = useClassMembers(props);
  const [menuType, setMenuType] = useState<MenuType>();
  const [chosen, setChosen] = useState({rank: 0, date: 0});

  const sortRule = rankValues[chosen.rank];
  const memberList = useMemo(() => memberSortByRule([...members], sortRule), [members, sortRule]);
  const toggleMenu = (menu: MenuType) => () => setMenuType(menuType === menu ? undefined : menu);
  const starUserId = siteClassStar.userInfo?.id;
  return (
    <View style={styles.page}>
      <SearchFieldButton text="搜索班内成员" onPress={groupId ? () => open('SEARCH_MEMBERS', {groupId}) : undefined} />
      {starUserId && <ClassStarHeader siteClassStar={siteClassStar} />}
      <View style={styles.labels}>
        <DropLabel text={rankNames[chosen.rank]} isOpen={menuType === 'rank'} onPress={toggleMenu('rank')} />
        <DropLabel
          text={dateNames[chosen.date]}
          isOpen={menuType === 'date'}
          // the default order is by role, for which a period has no meaning
          onPress={chosen.rank ? toggleMenu('date') : undefined}
        />
      </View>
      <Divider />
      <View style={styles.rest}>
        {memberList.length > 0 && (
          <ClassMemberList
            memberList={memberList}
            groupId={groupId}
            starUserId={starUserId}
            sortRule={sortRule}
            activeUserId={props.activeUserId}
            isGroupOwner={props.isGroupOwner}
            isGroupAdmin={props.isGroupAdmin}
            isSysAdmin={props.isSysAdmin}
            addGroupAdmins={props.addGroupAdmins}
            deleteGroupAdmins={props.deleteGroupAdmins}
            deleteGroupMembers={props.deleteGroupMembers}
            setSiteClassStar={props.setSiteClassStar}
            updateGroupMemberInfos={props.updateGroupMemberInfos}
            reloadMembers={refresh}
          />
        )}
        {!memberList.length && state === 'loading' && <LoadingView style={styles.state} />}
        {!memberList.length && state === 'failed' && <LoadFailedView reload={reload} containerStyle={styles.state} />}
        {!memberList.length && state === 'ready' && <NoDataView containerStyle={styles.nobody} />}
        {menuType && (
          <DropMenu
            choices={menus[menuType]}
            selected={menus[menuType][chosen[menuType]].text}
            onSelect={(_choice, index) => setChosen({...chosen, [menuType]: index})}
            onClose={() => setMenuType(undefined)}
          />
        )}
      </View>
      <NavBar
        title="班级成员"
        showLeftImage
        showRightText={isGroupMember}
        rightText="邀请同学"
        rightClickEvent={
          isGroupMember ? () => open('GROUP_SEARCH_MEMBER', {groupId, groupType: 'classSite'}) : undefined
        }
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.bgColor},
  labels: {flexDirection: 'row', justifyContent: 'space-between', backgroundColor: Colors.white},
  rest: {flex: 1},
  state: {flex: 1, height: undefined},
  nobody: {flex: 1, paddingTop: 100},
});
