import {useEffect, useRef, useState} from 'react';
import {FlatList, StyleSheet, View} from 'react-native';
import {LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {NoDataView} from '@/app/components/lists/NoDataView';
import {showToast} from '@/app/components/overlays/Toast';
import {PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {SearchBar} from '@/app/components/SearchBar';
import {Colors} from '@/app/constants/Theme';
import {DefaultNoFollow} from '@/app/img';
import {hideKeyboard} from '@/app/platform/keyboard';
import {osName} from '@/app/platform/os';
import {pop} from '@/app/router';
import type {SceneProps} from '@/app/router/sceneTable';
import {searchService, searchTypes} from '@/app/services/searchService';
import type {InjectedViewProps} from '@/packages/common/Container';
import type {FoundUser} from '@/packages/common/contract/profiles';
import {FollowListContainer, type FollowListProvidedProps} from '@/packages/user/containers/FollowListContainer';
import {activeUserId} from '@/packages/user/selectors/session';
import {FoundUserRow} from './FoundUserRow';

const injectedProps = {activeUserId};

interface UserSearchViewProps
  extends FollowListProvidedProps,
    InjectedViewProps<typeof injectedProps>,
    Pick<SceneProps['USER_SEARCH'], 'chooseAtCallback'> {}

/** Searches all users. Only followed ones can be mentioned; the others can be followed here. */
const UserSearchScene = (props: SceneProps['USER_SEARCH']) => (
  <FollowListContainer {...props} component={PerAccount} injectedProps={injectedProps} />
);
export default UserSearchScene;

const PerAccount = (props: UserSearchViewProps) => <UserSearchView key={props.activeUserId} {...props} />;

function UserSearchView({followInfo, activeUserId: me, chooseAtCallback}: UserSearchViewProps) {
  const text = useRef('');
  const {state, users, search} = useUserSearch();
  const followed = new Set(Object.values(followInfo).flatMap(list => list.map(({id}) => id)));

  const ask = () => {
    hideKeyboard();
    if (text.current) search(text.current);
    else showToast({text: '请输入内容'});
  };
  const choose = (user: FoundUser) => {
    if (user.id === me) return showToast({text: '不能@你自己哦'});
    if (!followed.has(user.id)) return showToast({text: '想要@他（她），得先关注他（她）哦！'});
    chooseAtCallback(user);
    pop({popNum: 2});
  };
  return (
    <View style={styles.page}>
      <SearchBar
        autoFocus
        showBackArrow={osName === 'android'}
        onTextChange={typed => {
          text.current = typed;
        }}
        onSearchBtnClicked={ask}
        onSubmitEditing={ask}
      />
      <FlatList
        data={users}
        keyExtractor={({id}) => id}
        keyboardShouldPersistTaps="handled"
        renderItem={({item}) => (
          <FoundUserRow user={item} isSelf={item.id === me} isFollowed={followed.has(item.id)} onPress={choose} />
        )}
        ListEmptyComponent={<Nobody state={state} reload={ask} />}
        contentContainerStyle={styles.content}
      />
    </View>
  );
}

type State = 'new' | 'loading' | 'found' | 'failed';

/** A new search cancels the previous one: a late response is ignored. */
function useUserSearch() {
  const [{state, users}, setResult] = useState<{state: State; users: FoundUser[]}>({state: 'new', users: []});
  const asked = useRef(0);
  useEffect(
    () => () => {
      asked.current = -1;
    },
    [],
  );

  async function search(searchKey: string) {
    asked.current += 1;
    const number = asked.current;
    const finish = (now: State, found: FoundUser[] = []) =>
      asked.current === number && setResult({state: now, users: found});
    finish('loading');
    try {
      const answer = await searchService({
        searchKey,
        // with `fetchType` "basic" the pages begin at 1
        pageIndex: 1,
        pageSize: 10,
        searchType: searchTypes.searchUsers,
        fetchType: 'basic',
      });
      finish('found', answer?.userList);
    } catch {
      finish('failed');
    }
  }
  return {state, users, search};
}

const Nobody = ({state, reload}: {state: State; reload: () => void}) => {
  if (state === 'loading') return <LoadingView />;
  if (state === 'failed') return <LoadFailedView reload={reload} />;
  return (
    <NoDataView
      emptyIcon={DefaultNoFollow}
      emptyText={state === 'new' ? '在上方输入关键词开始搜索' : '很遗憾没有找到哦'}
      containerStyle={styles.empty}
    />
  );
};

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.white},
  content: {flexGrow: 1, paddingBottom: PAGE_PADDING_BOTTOM},
  empty: {paddingTop: 80},
});
