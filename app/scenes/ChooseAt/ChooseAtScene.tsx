import {useEffect, useMemo, useRef, useState} from 'react';
import {FlatList, Image, type NativeScrollEvent, type NativeSyntheticEvent, StyleSheet, Text, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {EmptyView, LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {useFirstLoad} from '@/app/components/lists/useFirstLoad';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {RoundAvatar} from '@/app/components/RoundAvatar';
import {TouchButton} from '@/app/components/TouchButton';
import {EMPTY_NO_FOLLOW} from '@/app/constants/EmptyStateTypes';
import {Colors, Sizes} from '@/app/constants/Theme';
import {SamllSearch} from '@/app/img';
import {hideKeyboard} from '@/app/platform/keyboard';
import {open, pop} from '@/app/router';
import type {SceneProps} from '@/app/router/sceneTable';
import {FollowListContainer, type FollowListProvidedProps} from '@/packages/user/containers/FollowListContainer';
import type {UserInfoFields} from '@/packages/user/records/UserInfo';
import {type Entry, LETTER_HEIGHT, layOut, SEARCH_HEIGHT, sectionIndexAt, USER_HEIGHT} from './followSections';
import {SectionIndexBar} from './SectionIndexBar';

interface ChooseAtViewProps
  extends FollowListProvidedProps,
    Pick<SceneProps['CHOOSE_AT_VIEW'], 'idList' | 'chooseAtCallback'> {}

/** Selects one of the followed users, to mention him in a text. */
const ChooseAtScene = (props: SceneProps['CHOOSE_AT_VIEW']) => (
  <FollowListContainer {...props} component={ChooseAtView} />
);
export default ChooseAtScene;

function ChooseAtView({followInfo, fetchUserFolloweeList, idList = [], chooseAtCallback}: ChooseAtViewProps) {
  const {state, reload} = useFirstLoad(fetchUserFolloweeList, {});
  useEffect(hideKeyboard, []);
  const list = useRef<FlatList<Entry>>(null);
  const [current, setCurrent] = useState(0);
  const {entries, sections} = useMemo(() => layOut(followInfo), [followInfo]);
  const names = useMemo(() => sections.map(({name}) => name), [sections]);

  const scroll = ({nativeEvent}: NativeSyntheticEvent<NativeScrollEvent>) => {
    const index = sectionIndexAt(sections, nativeEvent.contentOffset.y);
    if (index >= 0) setCurrent(index);
  };
  const leave = () => {
    chooseAtCallback();
    pop();
  };
  const choose = (user: UserInfoFields) => {
    chooseAtCallback(user);
    pop();
  };
  const isLoading = state === 'loading';
  return (
    <View style={styles.page}>
      {isLoading ? (
        <LoadingView />
      ) : (
        <FlatList
          ref={list}
          data={entries}
          keyExtractor={({key}) => key}
          getItemLayout={(_, index) => ({length: entries[index].height, offset: entries[index].top, index})}
          bounces={false}
          showsVerticalScrollIndicator={false}
          scrollEventThrottle={16}
          onScroll={scroll}
          renderItem={({item}) => <Row entry={item} idList={idList} choose={choose} search={chooseAtCallback} />}
          ListFooterComponent={sections.length ? undefined : <Nobody hasFailed={state === 'failed'} reload={reload} />}
          contentContainerStyle={styles.content}
        />
      )}
      {current > 0 && Boolean(names[current]) && (
        <View style={styles.floating} pointerEvents="none" aria-hidden>
          <Letter name={names[current]} />
        </View>
      )}
      {!isLoading && (
        <SectionIndexBar
          names={names}
          current={current}
          onChoose={index => list.current?.scrollToOffset({offset: sections[index].top})}
        />
      )}
      <NavBar title="我关注的人" showLeftImage leftClickEvent={leave} />
    </View>
  );
}

interface RowProps {
  entry: Entry;
  idList: readonly string[];
  choose: (user: UserInfoFields) => void;
  search: SceneProps['USER_SEARCH']['chooseAtCallback'];
}

function Row({entry: {letter, user, isLastOfLetter}, idList, choose, search}: RowProps) {
  if (letter) return <Letter name={letter} />;
  if (!user) {
    return (
      <TouchButton
        changeUnderlayColor
        onPress={() => open('USER_SEARCH', {chooseAtCallback: search})}
        style={styles.search}
      >
        <Image source={SamllSearch} />
        <Text style={styles.searchText}>搜索更多用户</Text>
      </TouchButton>
    );
  }
  const isMentioned = idList.includes(user.id ?? '');
  return (
    <TouchButton
      changeUnderlayColor
      onPress={isMentioned ? undefined : () => choose(user)}
      style={[styles.user, isMentioned && styles.mentioned]}
    >
      <RoundAvatar person={user} size={36} />
      <Text numberOfLines={1} style={styles.name}>
        {user.nickname}
      </Text>
      {!isLastOfLetter && <Divider style={styles.divider} />}
    </TouchButton>
  );
}

const Letter = ({name}: {name: string}) => (
  <View style={styles.letter}>
    <Text style={styles.letterText}>{name}</Text>
  </View>
);

const Nobody = ({hasFailed, reload}: {hasFailed: boolean; reload: () => void}) =>
  hasFailed ? (
    <LoadFailedView emptyType={EMPTY_NO_FOLLOW} reload={reload} />
  ) : (
    <EmptyView emptyType={EMPTY_NO_FOLLOW} desc="要关注小伙伴们，才能@他们哟！" />
  );

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.white},
  content: {paddingBottom: PAGE_PADDING_BOTTOM},
  floating: {position: 'absolute', top: NAV_BAR_HEIGHT, left: 0, right: 0},
  search: {height: SEARCH_HEIGHT, flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 15},
  searchText: {fontSize: Sizes.font15, color: Colors.mainTextColor},
  letter: {
    height: LETTER_HEIGHT,
    justifyContent: 'center',
    paddingHorizontal: 15,
    backgroundColor: Colors.bgColorF5,
  },
  letterText: {fontSize: Sizes.font12, color: Colors.text75},
  user: {height: USER_HEIGHT, flexDirection: 'row', alignItems: 'center', paddingLeft: 15, paddingRight: 40},
  mentioned: {backgroundColor: Colors.bgF2},
  name: {flex: 1, marginLeft: 12, fontSize: Sizes.font15, color: Colors.mainTextColor},
  divider: {position: 'absolute', left: 63, right: 0, bottom: 0},
});
