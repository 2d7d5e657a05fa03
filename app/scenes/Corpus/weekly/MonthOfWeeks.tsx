import {StyleSheet, Text, View} from 'react-native';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {LinedText} from '@/app/components/rows/LinedText';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {dateRangeOf, type WeekItem} from '../weeks';
import type {MonthSection} from './useMonths';

interface MonthOfWeeksProps {
  section: MonthSection;
  onPress: (week: WeekItem) => void;
}

export const MonthOfWeeks = ({section: {key, data}, onPress}: MonthOfWeeksProps) => (
  <View>
    <LinedText text={key} style={styles.month} />
    <View style={styles.weeks}>
      {data.map((week, index) => (
        <WeekCard
          key={week.week}
          week={week}
          isLeft={index % 2 === 0}
          isInLastRow={index >= data.length - (data.length % 2 || 2)}
          onPress={() => onPress(week)}
        />
      ))}
    </View>
  </View>
);

interface WeekCardProps {
  week: WeekItem;
  isLeft: boolean;
  isInLastRow: boolean;
  onPress: () => void;
}

const WeekCard = ({week, isLeft, isInLastRow, onPress}: WeekCardProps) => (
  <TouchButton
    changeUnderlayColor
    underlayColor={Colors.bgColorF5}
    onPress={onPress}
    buttonStyle={styles.card}
    style={[styles.content, isLeft && styles.lineRight, !isInLastRow && styles.lineBelow]}
  >
    <Text style={styles.title}>{`${week.month}月第${week.week}周作业集`}</Text>
    <Text style={styles.text}>{`本周发文 ${week.articleCount ?? 0}`}</Text>
    <Text style={styles.text}>{dateRangeOf(week)}</Text>
  </TouchButton>
);

const HAIR = StyleSheet.hairlineWidth;

const styles = StyleSheet.create({
  month: {fontSize: Sizes.font14},
  weeks: {flexDirection: 'row', flexWrap: 'wrap', backgroundColor: Colors.white},
  card: {width: '50%', height: PAGE_WIDTH / 2},
  content: {flex: 1, alignItems: 'center', justifyContent: 'center', gap: 10, borderColor: Colors.BrColor},
  lineRight: {borderRightWidth: HAIR},
  lineBelow: {borderBottomWidth: HAIR},
  title: {fontSize: Sizes.font15, fontWeight: 'bold', color: Colors.mainTextColor},
  text: {fontSize: Sizes.font12, color: Colors.text75},
});
