import {LinearGradient} from 'expo-linear-gradient';
import {Image, type ImageSourcePropType, StyleSheet, Text, View} from 'react-native';
import {atLeastZero} from '@/app/cells/groups/GroupRow';
import {CacheImage} from '@/app/components/CacheImage';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {CAMPUS, CLASS_SITE, SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {Colors, Sizes} from '@/app/constants/Theme';
import {Approve, ClassBg, ColumnTopBg, DefaultPhoto, School} from '@/app/img';
import {smallImage} from '@/app/services/imageAddresses';
import type {GroupInfo} from '@/packages/content/model/group/selectors';

export interface GroupHeaderViewProps {
  group: GroupInfo;
  /** The same object as `group`: `GroupPageProps` calls it `site`. */
  site: GroupInfo;
  groupType?: string;
  groupConfig: {basicInfo?: {artCountDes?: string; memberCountDes?: string}};
}

const pictures: {[groupType: string]: ImageSourcePropType | undefined} = {[CLASS_SITE]: ClassBg, [CAMPUS]: School};

function badgeOf({subType, status, preferAuditTime}: GroupInfo) {
  const isRecognized = status === 'recognized';
  if (subType === CLASS_SITE && isRecognized) return {icon: Approve, text: 'WEXA认证'};
  if (subType !== SPECIAL_COLUMN) return undefined;
  return isRecognized
    ? {icon: Approve, text: `审核时间: ${preferAuditTime || '1周内'}`}
    : {icon: undefined, text: '仅专栏编辑可投稿'};
}

export function GroupHeaderView({group, site, groupType, groupConfig}: GroupHeaderViewProps) {
  const badge = badgeOf(site);
  return (
    <View style={styles.header}>
      <Image source={pictures[groupType ?? ''] ?? ColumnTopBg} style={styles.picture} />
      <LinearGradient colors={SHADE} style={styles.shade} />
      <View style={styles.line}>
        <Text numberOfLines={1} style={[styles.text, styles.side]}>
          {atLeastZero(group.articleCnt)}
          {groupConfig.basicInfo?.artCountDes}
        </Text>
        {badge && (
          <View style={[styles.side, styles.badge]}>
            {badge.icon && <Image source={badge.icon} style={styles.icon} />}
            <Text numberOfLines={1} style={styles.text}>
              {badge.text}
            </Text>
          </View>
        )}
      </View>
      <View style={styles.frame}>
        <CacheImage
          uri={smallImage(group.coverImage, COVER, COVER)}
          defaultSource={DefaultPhoto}
          style={styles.cover}
        />
      </View>
    </View>
  );
}

/** Darkens the pale pictures behind the white text. */
const SHADE = ['rgba(0, 40, 30, 0)', 'rgba(0, 40, 30, 0.42)'] as const;

const HEIGHT = 144;
const PICTURE = 110;
const COVER = 66;
const FRAME = COVER + 4;

const styles = StyleSheet.create({
  header: {height: HEIGHT, alignItems: 'center', justifyContent: 'flex-end', backgroundColor: Colors.white},
  picture: {position: 'absolute', top: 0, width: PAGE_WIDTH, height: PICTURE, resizeMode: 'cover'},
  shade: {position: 'absolute', top: PICTURE / 2, height: PICTURE / 2, width: PAGE_WIDTH},
  line: {
    position: 'absolute',
    bottom: HEIGHT - PICTURE + 12,
    left: 15,
    right: 15,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  // the article count is left of the cover picture, the badge right of it: each gets half of the remaining width
  side: {maxWidth: (PAGE_WIDTH - 30 - FRAME) / 2 - 6},
  badge: {flexDirection: 'row', alignItems: 'center', gap: 3},
  icon: {width: 12, height: 12},
  text: {flexShrink: 1, fontSize: Sizes.font11, lineHeight: 16, color: Colors.alphaWhite08},
  frame: {
    width: FRAME,
    height: FRAME,
    borderWidth: 2,
    borderRadius: 5,
    borderColor: Colors.white,
    backgroundColor: Colors.greyEE,
  },
  cover: {width: COVER, height: COVER, borderRadius: 5},
});
