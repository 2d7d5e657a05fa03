import {Image, StyleSheet, Text, View} from 'react-native';
import {atLeastZero} from '@/app/cells/groups/GroupRow';
import {CacheImage} from '@/app/components/CacheImage';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ColumnBlue, ColumnGreen, DefaultPhoto} from '@/app/img';
import {smallImage} from '@/app/services/imageAddresses';
import {GroupFollowButton} from '../blocks/GroupFollowButton';
import {HeadCard} from '../blocks/HeadCard';
import type {GroupPageProps} from '../groupPage';
import {ColumnIntro} from './ColumnIntro';
import {eventIfFromFind, isRecognized} from './column';

export interface ColumnHeaderViewProps extends GroupPageProps {}

export function ColumnHeaderView({site, adminCnt, groupId, comeFrom}: ColumnHeaderViewProps) {
  const {name, coverImage, articleCnt, memberCnt} = site;
  const people = isRecognized(site) ? `成员 ${atLeastZero(memberCnt)}` : `编辑 ${atLeastZero(adminCnt)}`;
  return (
    <HeadCard color={Colors.mainColor}>
      <View style={styles.card}>
        <CacheImage uri={smallImage(coverImage, COVER, COVER)} defaultSource={DefaultPhoto} style={styles.cover} />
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
              作品 {atLeastZero(articleCnt)} · {people}{' '}
            </Text>
            <GroupFollowButton
              groupId={groupId}
              customAnalPayload={eventIfFromFind(comeFrom, '发现-专栏-点击关注按钮')}
            />
          </View>
        </View>
      </View>
    </HeadCard>
  );
}

const COVER = 78;

const styles = StyleSheet.create({
  card: {minHeight: 150, flexDirection: 'row', gap: 12, paddingTop: 29, paddingBottom: 23, paddingHorizontal: 18},
  cover: {width: COVER, height: COVER, borderRadius: 5},
  texts: {flex: 1},
  line: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8},
  name: {flexShrink: 1, fontSize: Sizes.font18, lineHeight: 24, fontWeight: 'bold', color: Colors.mainTextColor},
  counts: {flexShrink: 1, fontSize: Sizes.font12, color: Colors.text96},
});
