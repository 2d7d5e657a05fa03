import {useRef} from 'react';
import {StyleSheet, View} from 'react-native';
import type {Author} from '@/app/cells/parts/AuthorView';
import {FollowButton} from '@/app/cells/parts/FollowButton';
import {PersonRow, profileOpener} from '@/app/cells/people/PersonRow';
import {TaggedName} from '@/app/cells/people/TaggedName';
import {EmptyView} from '@/app/components/lists/EmptyView';
import {PagedList} from '@/app/components/lists/PagedList';
import {useLocalPagination} from '@/app/components/lists/useLocalPagination';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {Colors} from '@/app/constants/Theme';
import {getTypeOrAllInfo, type UserSchool} from '@/app/constants/userTypes';
import {osName} from '@/app/platform/os';
import type {SceneProps} from '@/app/router';
import type {BoundActions} from '@/packages/common/Container';
import {addPage} from '@/packages/common/paging';
import {hasUnfollowed} from '@/packages/user/actions/follows';
import {ActiveUserContainer, type ActiveUserProvidedProps} from '@/packages/user/containers/ActiveUserContainer';
import {FollowUserContainer, type FollowUserProvidedProps} from '@/packages/user/containers/FollowUserContainer';

type ListProps = SceneProps['FOCUS_LIST'];

const FollowListScene = ({title, ...list}: ListProps) => (
  <View style={styles.page}>
    <FollowUserList {...list} />
    <NavBar title={title} showLeftImage />
  </View>
);
export default FollowListScene;

type OfUser = Omit<ListProps, 'title'>;

/**
 * The users whom a user follows, or who follow him. Remounts when another user signs in, to load which of them that
 * user follows.
 */
export const FollowUserList = (props: OfUser) => <ActiveUserContainer component={ForViewer} {...props} />;

const injectedActions = {hasUnfollowed};

const ForViewer = ({activeUserId, userId = '', focusType, from}: OfUser & ActiveUserProvidedProps) => (
  <FollowUserContainer
    key={activeUserId ?? 'nobody'}
    component={FollowedPeople}
    userId={userId}
    focusType={focusType}
    from={from}
    injectedActions={injectedActions}
  />
);

interface Person {
  userInfo: Author;
  userDetail?: UserSchool;
}

type PeopleProps = OfUser & FollowUserProvidedProps & BoundActions<typeof injectedActions>;

function FollowedPeople({userId = '', focusType, from, activeUserId, ...actions}: PeopleProps) {
  const ofFollowees = focusType === 'myFollowees';
  const total = useRef(0);
  const pages = useLocalPagination<Person>({
    async fetchPage(page) {
      const fetch = ofFollowees ? actions.fetchUserFollowees : actions.fetchUserFollowers;
      const answer = await fetch({
        page,
        limit: 10,
        pagingMode: page ? 'pullLoad' : 'pageLoad',
        userId,
        platform: osName,
      });
      total.current = answer.totalCnt;
      const targetUserIds = answer.datas.flatMap(({id}) => id ?? []);
      if (targetUserIds.length) actions.fetchUserFollowStatus({targetUserIds, type: 'user'});
      return answer.datas.map(userInfo => ({
        userInfo,
        userDetail: answer.details.find(detail => detail.userId === userInfo.id),
      }));
    },
    isLast: (page, count) => !page.length || count >= total.current,
    // a user whom the viewer unfollows disappears only from the viewer's own list of followed users
    isRemoved: ({userInfo}) => ofFollowees && userId === activeUserId && actions.hasUnfollowed(userInfo.id),
    join: (rows, page) => addPage(rows, page, ({userInfo}) => userInfo.id),
  });
  return (
    <PagedList
      pages={pages}
      empty={
        <EmptyView
          emptyType="EMPTY_NO_FOLLOW"
          desc={ofFollowees ? '一看就还没喜欢的人' : '一看就没人喜欢'}
          containerStyle={styles.empty}
        />
      }
      keyExtractor={({userInfo}, index) => userInfo.id ?? String(index)}
      renderItem={({item, index}) => (
        <FollowUserRow
          data={item}
          activeUserId={activeUserId}
          isLastIndex={index === pages.rows.length - 1}
          from={from}
        />
      )}
    />
  );
}

interface FollowUserRowProps extends Pick<ListProps, 'from'> {
  data: Person;
  activeUserId?: string;
  isLastIndex: boolean;
}

function FollowUserRow({data: {userInfo, userDetail}, activeUserId, isLastIndex, from}: FollowUserRowProps) {
  const {id, nickname, type} = userInfo;
  return (
    <PersonRow
      user={userInfo}
      size={50}
      name={<TaggedName nickname={nickname} type={type} maxWidth={120} />}
      line={getTypeOrAllInfo(userDetail, type)}
      right={<FollowButton followeeId={id} />}
      onPress={profileOpener(id, from, {isSelf: id === activeUserId})}
      divider={isLastIndex ? 'full' : 'indented'}
    />
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.bgColor},
  empty: {flexGrow: 1, paddingTop: 150},
});
