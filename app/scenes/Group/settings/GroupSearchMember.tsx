import {useRef} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {PagedList} from '@/app/components/lists/PagedList';
import {useSearchPagination} from '@/app/components/lists/useSearchPagination';
import {Row} from '@/app/components/rows/Row';
import {SearchBar} from '@/app/components/SearchBar';
import {SearchListFooter} from '@/app/components/SearchListFooter';
import {CLASS_SITE} from '@/app/constants/GroupTypes';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open, type SceneProps} from '@/app/router';
import {searchTypes} from '@/app/services/searchService';
import * as SchoolApi from '@/packages/content/api/SchoolApi';
import type {GroupProvidedProps} from '@/packages/content/containers/GroupContainer';
import {InviteUserCell} from './InviteUserCell';
import {type Invitee, useInviting} from './useInviting';

export type GroupSearchMemberProps = GroupProvidedProps & SceneProps['GROUP_SEARCH_MEMBER'];

/** Searches for users to add to a class as members, or to a column as editors. */
export function GroupSearchMember(props: GroupSearchMemberProps) {
  const {site, groupId, groupType} = props;
  const isClass = groupType === CLASS_SITE;
  const typed = useRef('');
  const inviting = useInviting(props);

  /** Suggests users of the same school who aren't in the class yet. */
  function fetchRecommended(page: number): Promise<Invitee[]> {
    const {campus: school, grade, schoolCode, classNo, name} = site;
    const further = page ? {page, classNo: name} : {classNo};
    return SchoolApi.fetchRecommendUserForClassSite({groupId, school, grade, schoolCode, ...further});
  }
  const {pages, hasSearched, ...found} = useSearchPagination<Invitee>(searchTypes.searchUsers, {
    startsManually: !isClass,
    fetchOffered: fetchRecommended,
  });
  const search = () => found.search(typed.current);
  const hint = hasSearched ? '很遗憾没有找到哦' : '在上方输入关键词开始搜索';
  return (
    <View style={styles.page}>
      <SearchBar
        showBackArrow
        placeholder={`搜索用户名或手机号 邀请同学加入${isClass ? '班级' : '专栏'}`}
        onTextChange={text => {
          typed.current = text;
        }}
        onSearchBtnClicked={search}
        onSubmitEditing={search}
      />
      {isClass && <InviteCodeRow groupId={groupId} inviteCode={site.inviteCode} />}
      <PagedList
        pages={pages}
        empty={<Text style={styles.hint}>{hint}</Text>}
        disableRefreshControl
        keyboardShouldPersistTaps="handled"
        onEndReachedThreshold={100}
        keyExtractor={({id, objectId}) => id || objectId}
        renderHeader={() => (isClass ? <ClassmatesHeader /> : null)}
        renderItem={({item}) => <InviteUserCell person={item} {...inviting} />}
        footerStyle={styles.again}
        // after a failed page, the list's default footer offers to load it again
        {...(!pages.hasMoreFailed && {ListFooterComponent: <SearchListFooter isLoadAll={!pages.hasMore} />})}
      />
    </View>
  );
}

const InviteCodeRow = ({groupId, inviteCode}: {groupId: string; inviteCode?: string}) => (
  <View style={styles.invitation}>
    <Row
      hasAvatar
      left={
        <View style={styles.texts}>
          <Text style={styles.title}>班级邀请码</Text>
          <Text style={styles.tip}>邀请同学快速加入班级 无需审核</Text>
        </View>
      }
      right={<Text style={styles.code}>{inviteCode}</Text>}
      action={() => open('CLASSSITE_INVITE', {groupId})}
    />
    <Divider />
  </View>
);

const ClassmatesHeader = () => (
  <View style={styles.header}>
    <Text style={styles.headerText}>这些同学也在WEXA，快邀请他们加入你的班级</Text>
    <Divider />
  </View>
);

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  invitation: {marginBottom: 10},
  texts: {gap: 4},
  title: {fontSize: Sizes.font15, color: Colors.mainTextColor},
  tip: {fontSize: Sizes.font12, color: Colors.text96},
  code: {fontSize: Sizes.font17, fontWeight: 'bold', color: Colors.text81f0},
  header: {backgroundColor: Colors.white},
  headerText: {paddingHorizontal: 15, paddingVertical: 12, fontSize: Sizes.font13, color: Colors.text96},
  hint: {marginTop: 40, textAlign: 'center', fontSize: Sizes.font16, color: Colors.textB4},
  again: {minHeight: 80},
});
