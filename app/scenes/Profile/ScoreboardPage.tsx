import {useEffect} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {PersonRow, profileOpener} from '@/app/cells/people/PersonRow';
import {countOrDash} from '@/app/components/lists/countOrDash';
import {NoDataView} from '@/app/components/lists/NoDataView';
import {PagedList} from '@/app/components/lists/PagedList';
import {useLocalPagination} from '@/app/components/lists/useLocalPagination';
import {NavBar} from '@/app/components/NavBar';
import {showGuidance} from '@/app/components/overlays/DialogManager';
import {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {RoundAvatar} from '@/app/components/RoundAvatar';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {Help, No1, No2, No3, RankingIntegral} from '@/app/img';
import {osName} from '@/app/platform/os';
import type {SceneProps} from '@/app/router';
import {setHideIntegralGuide} from '@/app/services/guide/guideActions';
import {isIntegralShowed} from '@/app/services/guide/guideSelectors';
import type {InjectedViewProps} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import {StatDataListContainer, type StatDataListProvidedProps} from '@/packages/user/containers/StatDataListContainer';

const injectedProps = {isIntegralShowed};
const injectedActions = {setHideIntegralGuide};

const ScoreboardPage = (props: SceneProps['SCORE_BOARD']) => (
  <StatDataListContainer
    {...props}
    statType="integral"
    period="monthly"
    component={ScoreboardView}
    injectedProps={injectedProps}
    injectedActions={injectedActions}
  />
);
export default ScoreboardPage;

type ScoreboardProps = SceneProps['SCORE_BOARD'] &
  StatDataListProvidedProps &
  InjectedViewProps<typeof injectedProps, typeof injectedActions>;

const from = {source: 'ranking', subSource: 'rankIntegral', objectId: ''};
const medals = [No1, No2, No3];
const withSchool = ['teacher', 'normal', 'student'];

const explain = (nextText: string) =>
  showGuidance({
    guidanceType: 'noImage',
    guidanceText: '本月内用户在平台获得积分的综合 \n 排名，每月1日0点将刷新积分榜',
    nextText,
  });

/** The users with the most points of this month. The viewer's own rank stays visible below the list. */
function ScoreboardView(props: ScoreboardProps) {
  const {datas, activeUserId, fetchDatas, level, score, activeUserInfo} = props;
  const pages = useLocalPagination<unknown>({
    storedCount: datas.length,
    async fetchPage(page) {
      const asked = {limit: 10, page, platform: osName, pagingMode: 'pullLoad'} as const;
      const answer = await outcome(fetchDatas, asked);
      if (!answer.ok || !answer.value) throw answer;
      return Array.from({length: answer.value.length});
    },
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once, when the page opens
  useEffect(() => {
    if (props.isIntegralShowed) return;
    props.setHideIntegralGuide(true);
    explain('确定');
  }, []);
  return (
    <View style={styles.page}>
      <PagedList
        pages={{...pages, rows: datas}}
        empty={<NoDataView emptyText="暂无数据" containerStyle={styles.empty} />}
        keyExtractor={({userId}, index) => userId ?? String(index)}
        renderItem={({item, index}) => (
          <View style={styles.row}>
            {medals[index] ? (
              <Image source={medals[index]} accessibilityLabel={`第${index + 1}名`} style={styles.rank} />
            ) : (
              <Text style={[styles.rank, styles.rankText]}>{index + 1}</Text>
            )}
            <View style={styles.person}>
              <PersonRow
                user={item.user}
                picture={
                  <RoundAvatar
                    person={item.user}
                    size={40}
                    onPress={profileOpener(item.user?.id, from, {isSelf: item.user?.id === activeUserId})}
                  />
                }
                line={withSchool.includes(item.user?.type ?? '') ? item.detail?.school : undefined}
                right={<Points value={item.rankValue} />}
                onPress={profileOpener(item.user?.id, from)}
                divider={index === datas.length - 1 ? 'full' : 'indented'}
              />
            </View>
          </View>
        )}
      />
      {datas.length > 0 && (
        <TouchButton changeOpacity onPress={profileOpener(activeUserId, from, {isSelf: true})} style={styles.own}>
          <Text style={styles.me}>我</Text>
          <RoundAvatar person={activeUserInfo} size={40} />
          <Text style={styles.place}>{level !== undefined && level <= 0 ? '1000+' : level}名</Text>
          <Points value={countOrDash(score)} />
        </TouchButton>
      )}
      <NavBar
        title="本月积分榜"
        showLeftImage
        showRightImage
        rightImage={Help}
        rightLabel="积分榜说明"
        rightClickEvent={() => explain('我知道了')}
      />
    </View>
  );
}

const Points = ({value = 0}: {value?: number | string}) => (
  <View style={styles.points}>
    <Image source={RankingIntegral} />
    <Text style={styles.score}>{value}</Text>
  </View>
);

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.bgColor},
  empty: {flex: 1, justifyContent: 'center'},
  row: {flexDirection: 'row', alignItems: 'center', backgroundColor: Colors.white},
  rank: {width: 26, marginLeft: 12, textAlign: 'center', resizeMode: 'contain'} as object,
  rankText: {fontSize: Sizes.font15, fontWeight: 'bold', color: Colors.text75},
  person: {flex: 1},
  points: {flexDirection: 'row', alignItems: 'center', gap: 4},
  score: {fontSize: Sizes.font15, fontWeight: 'bold', color: Colors.mainTextColor},
  own: {
    minHeight: 64 + PAGE_PADDING_BOTTOM,
    paddingBottom: PAGE_PADDING_BOTTOM,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 15,
    backgroundColor: '#EAF4FF',
  },
  me: {width: 23, textAlign: 'center', fontSize: Sizes.font15, fontWeight: 'bold', color: Colors.mainColor},
  place: {flex: 1, fontSize: Sizes.font15, color: Colors.mainTextColor},
});
