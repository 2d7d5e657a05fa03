import {useEffect, useState} from 'react';
import {Image, type LayoutChangeEvent, StyleSheet, Text, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {DROP_LABEL_HEIGHT, DropLabel} from '@/app/components/menus/DropMenu';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {RoundAvatar} from '@/app/components/RoundAvatar';
import {TouchButton} from '@/app/components/TouchButton';
import {useOnReturn} from '@/app/components/useOnReturn';
import {Colors, Sizes} from '@/app/constants/Theme';
import {WEB_WEXA_URL} from '@/app/environment';
import {ArrowRightGreyDark, Letter} from '@/app/img';
import {open} from '@/app/router';
import {smallImage} from '@/app/services/imageAddresses';
import {outcome} from '@/packages/common/outcome';
import {SectionPlaceholder} from '../Comment/DiscussionSection';
import {CommunityGuideTip} from './CommunityGuideTip';
import {CommunityShortcuts} from './CommunityShortcuts';
import {DailyCard} from './DailyCard';
import type {TimelineHeaderProvidedProps} from './TimelineHeaderContainer';
import {getScoreRankingBgColor, getWelcomeText} from './TimeOfDayHelpers';
import {TimelineFilters} from './timelineFilters';

interface TimelineHeaderViewProps extends TimelineHeaderProvidedProps {
  /** The number of rows in the timeline. Undefined until the first response. */
  listCount?: number;
  selectMenu?: {type: string; text: string};
  /** Called with the position of the filter bar. */
  getDropmenuTop?: (y: number) => void;
  toggleDropmenu?: () => void;
  hideTimelineCommunityGuide?: () => void;
}

export const newestDailyParams = {limit: 1, page: 0, type: 'refresh', keepsOlder: true} as const;

/** The header of the timeline: a greeting, the daily issue and the user's communities. */
export function TimelineHeaderView(props: TimelineHeaderViewProps) {
  const {activeUserId, userAchvDatas, dailys, listCount, selectMenu, getDropmenuTop, toggleDropmenu} = props;
  const {fetchDailyByDate, fetchUserAchvDatas, hideTimelineCommunityGuide} = props;
  const [hasFailed, setFailed] = useState(false);
  const groups = activeUserId ? userAchvDatas.groups : undefined;
  const isFiltered = Boolean(selectMenu) && selectMenu !== TimelineFilters[0];
  const hasRows = listCount === undefined || listCount > 1;
  // a filter that finds nothing keeps its bar, so that the user can change it back
  const hasFilterBar = Boolean(activeUserId && selectMenu) && (hasRows || isFiltered);

  async function loadCommunities() {
    if (!activeUserId) return;
    setFailed(false);
    const {ok} = await outcome(fetchUserAchvDatas, {userId: activeUserId});
    setFailed(!ok);
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: once; another user gets another header
  useEffect(() => {
    outcome(fetchDailyByDate, newestDailyParams);
    loadCommunities();
  }, []);

  // another page may have changed the communities. Without a change, a response of the last minute comes from the cache
  useOnReturn(loadCommunities);

  const reportFilterBarTop = ({nativeEvent}: LayoutChangeEvent) =>
    getDropmenuTop?.(nativeEvent.layout.height - DROP_LABEL_HEIGHT);
  const openCommunities = () =>
    open('MY_FOCUS_COMMUNITY', {
      userId: activeUserId,
      activeUserId,
      cancelFocusCallback: () => outcome(fetchUserAchvDatas, {userId: activeUserId}),
    });
  return (
    <View onLayout={reportFilterBarTop} style={[styles.header, listCount === 1 && !hasFilterBar && styles.roomBelow]}>
      <View style={styles.upperPart} />
      <UserRow {...props} />
      <DailyCard dailys={dailys} />
      {Boolean(activeUserId) && (
        <View style={styles.communities}>
          {groups || !hasFailed ? (
            <CommunityShortcuts
              groups={groups}
              onMore={openCommunities}
              onScrolled={() => hideTimelineCommunityGuide?.()}
            />
          ) : (
            <SectionPlaceholder hasFailed text="关注的社区" reload={loadCommunities} />
          )}
        </View>
      )}
      {hasFilterBar && (
        <View style={styles.filterBar}>
          <DropLabel text={selectMenu!.text} onPress={() => toggleDropmenu?.()} style={styles.filter} />
          <Divider style={styles.line} />
        </View>
      )}
      {!activeUserId && (
        <TouchButton
          changeOpacity
          accessibilityLabel="story"
          onPress={() => open('WEB_LINKING', {url: `${WEB_WEXA_URL}story`})}
          buttonStyle={styles.letter}
        >
          <Image source={Letter} style={styles.letterPicture} />
        </TouchButton>
      )}
      <CommunityGuideTip isShow={Boolean(groups?.length)} bottom={hasFilterBar ? 154 : 114} />
    </View>
  );
}

function UserRow({activeUserId, userInfo, activeUserDetail: userDetail, userAchvDatas}: TimelineHeaderViewProps) {
  const {avatar, gender, nickname} = userInfo;
  const {integralRank: level, integralValue: score} = userAchvDatas;
  const openUser = () =>
    activeUserId ? open('PERSONAL_PROFILE', {userId: activeUserId, userInfo, userDetail}) : open('LOGIN_VIEW');
  const openRank = () =>
    activeUserId ? open('SCORE_BOARD', {activeUserId, avatar, level, score}) : open('LOGIN_VIEW');
  return (
    <View style={styles.userRow}>
      <RoundAvatar
        isUser={Boolean(activeUserId)}
        uri={avatar && smallImage(avatar, AVATAR, AVATAR)}
        gender={gender}
        size={AVATAR}
        onPress={openUser}
      />
      <TouchButton changeOpacity onPress={openUser} buttonStyle={styles.namePlace}>
        {activeUserId ? (
          <Text numberOfLines={1} style={styles.welcome}>
            <Text style={styles.name}>{nickname}</Text>
            {`  ${getWelcomeText()}`}
          </Text>
        ) : (
          <Text style={styles.visitor}>未登录</Text>
        )}
      </TouchButton>
      <TouchButton changeOpacity onPress={openRank} style={[styles.pill, getScoreRankingBgColor()]}>
        <Text style={styles.pillText}>
          {activeUserId ? '积分排名 ' : '注册/登录'}
          {activeUserId ? (
            <Text style={styles.rank}>{level === undefined ? '\u2003' : level > 0 ? level : '999+'}</Text>
          ) : null}
        </Text>
        <Image source={ArrowRightGreyDark} />
      </TouchButton>
    </View>
  );
}

const AVATAR = 32;
const WIDTH = PAGE_WIDTH - 30;
const PILL = 30;

const styles = StyleSheet.create({
  header: {backgroundColor: Colors.bgColor},
  roomBelow: {paddingBottom: 16},
  upperPart: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    height: (PAGE_WIDTH * 440) / 750,
    backgroundColor: Colors.white,
  },
  userRow: {height: 58, flexDirection: 'row', alignItems: 'center', paddingLeft: 15},
  namePlace: {flex: 1, marginHorizontal: 10},
  name: {fontSize: Sizes.font15, fontWeight: 'bold', color: Colors.mainTextColor},
  welcome: {fontSize: Sizes.font13, color: Colors.text75},
  visitor: {fontSize: Sizes.font15, color: Colors.text75},
  pill: {
    height: PILL,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingLeft: 14,
    paddingRight: 10,
    borderTopLeftRadius: PILL / 2,
    borderBottomLeftRadius: PILL / 2,
  },
  pillText: {fontSize: Sizes.font12, color: Colors.mainTextColor},
  rank: {fontSize: Sizes.font13, fontWeight: 'bold'},
  communities: {marginTop: 16},
  filterBar: {marginTop: 16},
  filter: {borderTopLeftRadius: 8, borderTopRightRadius: 8},
  // inside the filter bar, not below it: `reportFilterBarTop` expects the bar at the very bottom of the header
  line: {position: 'absolute', left: 0, right: 0, bottom: 0},
  letter: {marginVertical: 16, marginHorizontal: 15},
  letterPicture: {width: WIDTH, height: (WIDTH * 326) / 690, borderRadius: 8},
});
