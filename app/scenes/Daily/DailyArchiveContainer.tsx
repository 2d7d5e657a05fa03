import {useRef, useState} from 'react';
import {FlatList, StyleSheet, Text, View} from 'react-native';
import {useFirstLoad} from '@/app/components/lists/useFirstLoad';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {LinedText} from '@/app/components/rows/LinedText';
import {TouchButton, type TouchButtonHandle} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open} from '@/app/router';
import {Container, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import {DailyPlaceholder} from './DailyPlaceholder';
import {fetchDailyByDate} from './data/dailyActions';
import {type DailyMonth, getMonthDailyBasic, type PlainDailyBasic} from './data/dailySelectors';
import {dayText, type Month, monthBefore, monthKey, newestFirst, thisMonth} from './months';

const archive = {
  props: state => ({monthDaliyList: getMonthDailyBasic(state)}),
  actions: {fetchDailyReport: fetchDailyByDate},
} satisfies ContainerSpec;

const DailyArchiveContainer = () => <Container spec={archive} component={DailyArchiveView} />;
export default DailyArchiveContainer;

/** All issues of the daily report, by month. */
function DailyArchiveView({monthDaliyList, fetchDailyReport}: ProvidedProps<typeof archive>) {
  const {state, reload, more, loadBefore} = useMonths(monthDaliyList, fetchDailyReport);
  const onFooterPress = async (button: TouchButtonHandle) => {
    if (!more) return;
    button.handleLoading(true);
    await outcome(loadBefore);
    button.handleLoading(false);
  };
  return (
    <View style={styles.page}>
      <FlatList
        data={newestFirst(monthDaliyList)}
        keyExtractor={({key}) => key}
        renderItem={({item}) => <MonthGrid month={item.key} issues={item.data} />}
        ListEmptyComponent={<DailyPlaceholder state={state} reload={reload} />}
        ListFooterComponent={monthDaliyList.length ? <Footer more={more} onPress={onFooterPress} /> : null}
      />
      <NavBar title="往期日报" showLeftImage />
    </View>
  );
}

function useMonths(
  storedMonths: readonly DailyMonth[],
  fetchDailyReport: ProvidedProps<typeof archive>['fetchDailyReport'],
) {
  const [current] = useState(thisMonth);
  // the month that was loaded last. A failure doesn't change it, so the next press requests the failed month again
  const last = useRef<Month>(undefined);
  const [more, setMore] = useState(true);

  async function load(month: Month): Promise<void> {
    const {data} = await fetchDailyReport({fetchType: 'basic', ...month});
    last.current = month;
    if (data.length) return;
    // on its first day a month may have no issue yet
    if (month === current) return load(monthBefore(month));
    setMore(false);
  }
  const isStored = (month: Month) => storedMonths.some(({key}) => key === monthKey(month));
  async function loadNewest() {
    await load(current);
    // the previous month may have been stored before it ended, without its last issues: request it again
    const before = monthBefore(current);
    if (isStored(before)) outcome(fetchDailyReport, {fetchType: 'basic', ...before});
  }
  const loadBefore = () => {
    let month = last.current ? monthBefore(last.current) : current;
    // months of an earlier visit are stored already
    while (isStored(month)) month = monthBefore(month);
    return load(month);
  };
  return {...useFirstLoad(loadNewest, {}), more, loadBefore};
}

const MonthGrid = ({month, issues}: {month: string; issues: PlainDailyBasic[]}) => (
  <View>
    <LinedText text={month} />
    <View style={styles.grid}>
      {issues.map((issue, index) => (
        <IssueCard
          key={issue.objectId}
          {...issue}
          isLeft={index % 2 === 0}
          isLastRow={Math.floor(index / 2) === Math.floor((issues.length - 1) / 2)}
        />
      ))}
    </View>
  </View>
);

interface IssueCardProps extends PlainDailyBasic {
  isLeft: boolean;
  isLastRow: boolean;
}

function IssueCard({objectId, title, activeTime, solarTime, isLeft, isLastRow}: IssueCardProps) {
  const openIssue = () => objectId && open('DAILY_PREVIEW', {dailyId: objectId, title: dayText(activeTime)});
  return (
    <TouchButton
      changeUnderlayColor
      onPress={openIssue}
      buttonStyle={styles.card}
      style={[styles.cardBox, isLeft && styles.left, !isLastRow && styles.above]}
    >
      <Text numberOfLines={1} style={styles.title}>
        {title}
      </Text>
      <Text style={styles.day}>{solarTime.day}</Text>
      <Text style={styles.lunar}>{solarTime.lunar}</Text>
    </TouchButton>
  );
}

interface FooterProps {
  more: boolean;
  onPress: (button: TouchButtonHandle) => void;
}

const Footer = ({more, onPress}: FooterProps) => (
  <TouchButton changeOpacity onPress={onPress} style={styles.footer}>
    <LinedText text={more ? '加载上个月' : '没有更多了'} />
  </TouchButton>
);

const HALF = PAGE_WIDTH / 2;

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.white},
  grid: {flexDirection: 'row', flexWrap: 'wrap'},
  card: {width: HALF, height: HALF},
  cardBox: {width: HALF, height: HALF, alignItems: 'center', justifyContent: 'center', borderColor: Colors.greyE4},
  left: {borderRightWidth: 0.5},
  above: {borderBottomWidth: 0.5},
  title: {paddingHorizontal: 12, fontSize: Sizes.font14, color: Colors.mainTextColor},
  day: {fontSize: 60, lineHeight: 78, color: Colors.mainTextColor},
  lunar: {fontSize: Sizes.font12, color: Colors.text96},
  footer: {minHeight: 43, justifyContent: 'center', marginBottom: PAGE_PADDING_BOTTOM},
});
