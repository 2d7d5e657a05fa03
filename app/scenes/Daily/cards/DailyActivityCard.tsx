import {Image, StyleSheet, Text} from 'react-native';
import {RowBody, TouchRow} from '@/app/components/rows/TouchRow';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {HomeActivity} from '@/app/img';
import {open} from '@/app/router';
import {redirect} from '@/app/services/LinkRouter';
import {type CardProps, cardStyles, coverSource, dailyAttributionCode, getStatFromParams} from './card';
import {DailyImageCover} from './DailyImageCover';

export function DailyActivityCard({title, cover, link, recommendAbst, dailyId}: CardProps<5>) {
  const from = getStatFromParams(dailyId);
  const handleToActivity = () =>
    open('ACTIVITY_SPECIAL_BANNER', {
      title: '活动广场',
      groupType: 'activity',
      dataType: 'activityList',
      from: dailyAttributionCode('activity', dailyId),
    });
  const handleToActive = () => redirect(link, title, true, from);
  return (
    <TouchRow changeUnderlayColor onPress={handleToActive} style={styles.card}>
      <TouchButton changeOpacity onPress={handleToActivity} style={styles.head}>
        <Image source={HomeActivity} style={styles.icon} />
        <Text style={styles.kind}>活动推荐</Text>
      </TouchButton>
      <DailyImageCover
        source={coverSource(cover, 130)}
        style={cardStyles.cover}
        data={{type: 'link', content: {url: link, title}}}
        from={from}
      />
      <RowBody>
        <Text numberOfLines={1} style={cardStyles.title}>
          {title}
        </Text>
        <Text style={cardStyles.text}>{recommendAbst}</Text>
      </RowBody>
    </TouchRow>
  );
}

const styles = StyleSheet.create({
  // no background, so that the underlay shows while the card is pressed
  card: {padding: 15},
  head: {flexDirection: 'row', alignItems: 'center', gap: 10, marginBottom: 12},
  icon: {width: 32, height: 32, borderRadius: 16},
  kind: {fontSize: Sizes.font14, color: Colors.textBB9},
});
