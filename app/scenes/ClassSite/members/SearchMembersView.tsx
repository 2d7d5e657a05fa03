import {useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {NoDataView} from '@/app/components/lists/NoDataView';
import {useFirstLoad} from '@/app/components/lists/useFirstLoad';
import {showToast} from '@/app/components/overlays/Toast';
import {SearchBar} from '@/app/components/SearchBar';
import {Colors} from '@/app/constants/Theme';
import {osName} from '@/app/platform/os';
import type {SceneProps} from '@/app/router';
import {searchService, searchTypes} from '@/app/services/searchService';
import type {GroupProvidedProps} from '@/packages/content/containers/GroupContainer';
import type {MemberRow} from '@/packages/content/containers/groupPeople';
import {ClassMemberList} from './ClassMemberList';

type SearchMembersProps = GroupProvidedProps & SceneProps['SEARCH_MEMBERS'];

function isFound({membInfo, userInfo}: MemberRow, searchKey: string) {
  const text = searchKey.toLocaleLowerCase();
  const words = [membInfo.penName?.toLocaleLowerCase(), userInfo.nickname?.toLocaleLowerCase(), userInfo.phone];
  return !text || words.some(word => word?.includes(text));
}

/** Searches the loaded members of a class. */
export function SearchMembersView({groupId, activeUserId, membDetailInfos, fetchGroupMembers}: SearchMembersProps) {
  const [searchKey, setSearchKey] = useState('');
  const {state, reload} = useFirstLoad(fetchGroupMembers, {platform: osName, groupId});
  const members: MemberRow[] = membDetailInfos ?? [];

  // typing already filters the list, so the button only reports an empty field
  function search() {
    if (!searchKey) showToast({text: '请输入用户名或手机号'});
  }
  function content() {
    if (!members.length && state === 'loading') return <LoadingView style={styles.state} />;
    if (!members.length && state === 'failed') return <LoadFailedView reload={reload} containerStyle={styles.state} />;
    const shown = {members, searchKey, activeUserId};
    return PHONE_NUMBER.test(searchKey) ? <FoundByPhone key={searchKey} {...shown} /> : <FoundMembers {...shown} />;
  }
  return (
    <View style={styles.page}>
      <SearchBar
        showBackArrow={osName === 'android'}
        placeholder="搜索用户名和手机号"
        onTextChange={setSearchKey}
        onSearchBtnClicked={search}
        onSubmitEditing={search}
      />
      <Divider />
      {content()}
    </View>
  );
}

const PHONE_NUMBER = /^\d{11}$/;

interface FoundMembersProps {
  members: readonly MemberRow[];
  searchKey: string;
  activeUserId?: string;
  /** The users to whom the typed phone number belongs. */
  userIds?: readonly string[];
}

function FoundMembers({members, searchKey, activeUserId, userIds = []}: FoundMembersProps) {
  const found = members.filter(row => isFound(row, searchKey) || userIds.includes(row.membInfo.userId ?? ''));
  return found.length ? (
    <ClassMemberList key={searchKey} memberList={found} activeUserId={activeUserId} searchKey={searchKey} />
  ) : (
    <NoDataView emptyText="未搜到相关数据" containerStyle={styles.nobody} />
  );
}

/** Finds a member by his complete phone number. Only the backend can: the device doesn't get other users' numbers. */
function FoundByPhone(props: FoundMembersProps) {
  const [userIds, setUserIds] = useState<string[]>([]);
  const asked = {searchKey: props.searchKey, searchType: searchTypes.searchUsers, pageIndex: 0, pageSize: 10};
  const find = async () => setUserIds((await searchService(asked)).map(({id}) => id));
  const {state, reload} = useFirstLoad(find, {});
  if (state === 'loading') return <LoadingView style={styles.state} />;
  if (state === 'failed') return <LoadFailedView reload={reload} containerStyle={styles.state} />;
  return <FoundMembers {...props} userIds={userIds} />;
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  state: {flex: 1, height: undefined},
  nobody: {flex: 1, paddingTop: 100},
});
