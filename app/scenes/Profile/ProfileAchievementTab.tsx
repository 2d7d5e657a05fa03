import {StyleSheet, Text, View} from 'react-native';
import {countOrDash} from '@/app/components/lists/countOrDash';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {SectionTitleBar} from '@/app/components/SectionTitleBar';
import {Colors, Sizes} from '@/app/constants/Theme';
import {transformBigNum} from '@/app/services/CommonUtils';
import {Medal} from './HonorWall';
import type {DetailCount, ProfileProps} from './profileProps';

interface ProfileAchievementTabProps {
  page: ProfileProps;
  userDetailCount: Partial<DetailCount>;
}

/** Writing statistics and medals of a teacher. */
export function ProfileAchievementTab({page, userDetailCount}: ProfileAchievementTabProps) {
  const {userMedals, userId, activeUserId} = page;
  const {articleCount, wordCount, likeDegree} = userDetailCount;
  return (
    <View style={styles.page}>
      <SectionTitleBar title="积累" showMore={false} hideDivider />
      <View style={styles.figures}>
        <Figure label="作品" count={articleCount} />
        <Figure label="字数" count={wordCount} />
        <Figure label="喜欢" count={likeDegree} />
      </View>
      {userMedals.length > 0 && (
        <View style={styles.wall}>
          <SectionTitleBar title="荣誉墙" showMore={false} hideDivider />
          <View style={styles.medals}>
            {userMedals.map((medal, index) => (
              <Medal key={index} medal={medal} isOwn={userId === activeUserId} width={MEDAL} />
            ))}
          </View>
        </View>
      )}
    </View>
  );
}

const Figure = ({label, count}: {label: string; count?: number}) => (
  <View style={styles.figure}>
    <Text style={styles.number}>{count === undefined ? countOrDash() : transformBigNum(Math.max(0, count))}</Text>
    <Text style={styles.label}>{label}</Text>
  </View>
);

const MEDAL = (PAGE_WIDTH - 30) / 4;

const styles = StyleSheet.create({
  page: {backgroundColor: Colors.white},
  figures: {flexDirection: 'row', paddingBottom: 20},
  figure: {flex: 1, alignItems: 'center', gap: 4},
  number: {fontSize: 24, lineHeight: 32, fontWeight: 'bold', color: Colors.mainTextColor},
  label: {fontSize: Sizes.font12, lineHeight: 17, color: Colors.text96},
  wall: {borderTopWidth: 12, borderColor: Colors.bgColor, paddingBottom: 12},
  medals: {flexDirection: 'row', flexWrap: 'wrap', rowGap: 25, paddingHorizontal: 15, paddingTop: 6, paddingBottom: 25},
});
