import {Image, StyleSheet, Text, View} from 'react-native';
import {countOf} from '@/app/cells/groups/GroupRow';
import {FollowButton} from '@/app/cells/parts/FollowButton';
import {CacheImage} from '@/app/components/CacheImage';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ColumnBlue, ColumnGreen} from '@/app/img';
import {smallImage} from '@/app/services/imageAddresses';
import type {GroupPageProps} from '../groupPage';
import {ColumnIntro} from './ColumnIntro';
import {cardShadow, eventFromFind, isRecognized} from './column';

export interface ColumnHeaderViewProps extends GroupPageProps {}

/** What a column is, across the line between the blue top of its page and the white below. */
export function ColumnHeaderView({site, adminCnt, groupId, comeFrom}: ColumnHeaderViewProps) {
  const {name, coverImage, articleCnt, memberCnt} = site;
  const people = isRecognized(site) ? `成员 ${countOf(memberCnt)}` : `编辑 ${countOf(adminCnt)}`;
  return (
    <View style={styles.ground}>
      <View style={styles.band} />
      <View style={styles.card}>
        <CacheImage uri={smallImage(coverImage, COVER, COVER)} style={styles.cover} />
        <View style={styles.texts}>
          <View style={styles.line}>
            <Text numberOfLines={1} style={styles.name}>
              {name}
            </Text>
            <Image source={isRecognized(site) ? ColumnBlue : ColumnGreen} />
          </View>
          <ColumnIntro site={site} groupId={groupId} comeFrom={comeFrom} />
          <View style={styles.line}>
            <Text numberOfLines={1} style={styles.counts}>
              作品 {countOf(articleCnt)} · {people}{' '}
            </Text>
            <FollowButton
              isSingle
              type="group"
              followeeId={groupId}
              customAnalPayload={eventFromFind(comeFrom, '发现-专栏-点击关注按钮')}
              renderCustomView={notFollowing => (
                <Text style={[styles.follow, !notFollowing && styles.white]}>{notFollowing ? '关注' : '已关注'}</Text>
              )}
              getStyle={notFollowing => [styles.pill, !notFollowing && styles.followed]}
              getLoadingStyle={isFollow => ({color: isFollow ? Colors.mainColor : Colors.white})}
            />
          </View>
        </View>
      </View>
    </View>
  );
}

const COVER = 78;

const styles = StyleSheet.create({
  // its lower edge leaves room for the card's shadow
  ground: {alignItems: 'center', paddingBottom: 4, backgroundColor: Colors.mainColor},
  band: {position: 'absolute', left: 0, right: 0, bottom: 0, height: 20, backgroundColor: Colors.white},
  card: {
    width: PAGE_WIDTH - 30,
    minHeight: 150,
    flexDirection: 'row',
    gap: 12,
    paddingTop: 29,
    paddingBottom: 23,
    paddingHorizontal: 18,
    borderRadius: 6,
    ...cardShadow,
  },
  cover: {width: COVER, height: COVER, borderRadius: 5},
  texts: {flex: 1},
  line: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8},
  name: {flexShrink: 1, fontSize: Sizes.font18, lineHeight: 24, fontWeight: 'bold', color: Colors.mainTextColor},
  counts: {flexShrink: 1, fontSize: Sizes.font12, color: Colors.text96},
  pill: {
    width: 60,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 12,
    borderColor: Colors.mainColor,
  },
  followed: {borderColor: Colors.disBg, backgroundColor: Colors.disBg},
  follow: {fontSize: Sizes.font12, color: Colors.mainColor},
  white: {color: Colors.white},
});
