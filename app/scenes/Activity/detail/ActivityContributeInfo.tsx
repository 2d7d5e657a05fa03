import {memo} from 'react';
import {Image, type ImageSourcePropType, StyleSheet, Text, View} from 'react-native';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {AllWorks, ArrowRightGrey, MyWorks} from '@/app/img';
import {open} from '@/app/router';

interface ActivityContributeInfoProps {
  groupId: string;
  activeUserId?: string;
  activityType?: {type?: string};
  articCnt?: number;
  joinCnt?: number;
  /** Number of the viewer's own contributions; missing until it is loaded for him. */
  contributeCnt?: number;
}

/** Two links: to all articles in a contest, and to those that the viewer has contributed. */
export const ActivityContributeInfo = memo((props: ActivityContributeInfoProps) => {
  const {groupId, activeUserId: userId, activityType, articCnt = 0, joinCnt = 0, contributeCnt = 0} = props;
  if (activityType?.type !== 'activity_contributions') return null;
  return (
    <View style={styles.block}>
      <Card
        icon={AllWorks}
        title="参与作品"
        counts={[`共${articCnt}篇文章`, `${joinCnt}人参加`]}
        onPress={() => open('ACTIVITY_ARTICLE_LIST', {title: '参与作品', groupId})}
      />
      {userId && contributeCnt > 0 && (
        <Card
          icon={MyWorks}
          title="我的投稿"
          counts={[`${contributeCnt}篇文章`]}
          onPress={() => open('ACTIVITY_MINE_CONTRIBUTE', {title: '我的投稿', userId, groupId})}
        />
      )}
    </View>
  );
});

interface CardProps {
  icon: ImageSourcePropType;
  title: string;
  counts: string[];
  onPress: () => void;
}

const Card = ({icon, title, counts, onPress}: CardProps) => (
  <TouchButton changeOpacity onPress={onPress} style={styles.card}>
    <Image source={icon} />
    <View style={styles.texts}>
      <Text style={styles.title}>{title}</Text>
      <View style={styles.counts}>
        {counts.map((count, index) => (
          <View key={count} style={styles.counts}>
            {index > 0 && <View style={styles.dot} />}
            <Text style={styles.count}>{count}</Text>
          </View>
        ))}
      </View>
    </View>
    <Image source={ArrowRightGrey} />
  </TouchButton>
);

const styles = StyleSheet.create({
  block: {gap: 12, paddingHorizontal: 15, paddingTop: 20, backgroundColor: Colors.white},
  card: {
    height: 72,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 15,
    borderWidth: 1,
    borderRadius: 4,
    borderColor: Colors.activityCommentBorder,
    backgroundColor: Colors.activityComment,
  },
  texts: {flex: 1, gap: 5},
  title: {fontSize: Sizes.font15, fontWeight: 'bold', color: Colors.mainTextColor},
  counts: {flexDirection: 'row', alignItems: 'center', gap: 6},
  count: {fontSize: Sizes.font12, color: Colors.text75},
  dot: {width: 3, height: 3, borderRadius: 2, backgroundColor: Colors.text96},
});
