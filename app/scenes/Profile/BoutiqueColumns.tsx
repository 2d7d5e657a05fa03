import {ScrollView, StyleSheet, Text, View} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {ShareService} from '@/app/components/share/ShareService';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {MINI_APP_VOVOD_ID} from '@/app/environment';
import {smallImage} from '@/app/services/imageAddresses';
import type {BoutiqueColumn} from './useProfileDatas';

const PAUSE = 500;
let openedAt = Number.NEGATIVE_INFINITY;

function openColumn({columnId}: BoutiqueColumn) {
  // the shop takes a moment to open, and a second tap would open it twice
  if (performance.now() - openedAt < PAUSE) return;
  openedAt = performance.now();
  ShareService.openMiniProgram({
    userName: MINI_APP_VOVOD_ID,
    path: `page/home/columnist/columnist?id=${columnId}`,
  });
}

/** The columns that a teacher sells in the external shop. */
export const BoutiqueColumns = ({columns}: {columns: BoutiqueColumn[]}) =>
  columns.length ? (
    <View style={styles.block}>
      <Text style={styles.title}>精品专栏</Text>
      <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.cards}>
        {columns.map(column => (
          <ColumnCard key={column.columnId} column={column} />
        ))}
      </ScrollView>
    </View>
  ) : null;

function ColumnCard({column}: {column: BoutiqueColumn}) {
  const {cover, title, isFree, price = 0, priceUnit = '', articleCnt = 0, followerCnt = 0} = column;
  return (
    <TouchButton changeOpacity onPress={() => openColumn(column)} style={styles.card}>
      <View>
        <CacheImage uri={cover && smallImage(cover, WIDTH, HEIGHT)} style={styles.cover} />
        <View style={styles.veil} />
        <Text style={[styles.price, isFree && styles.free]}>
          {isFree ? '免费' : `￥${(price / 100).toFixed(2)}/${priceUnit}`}
        </Text>
      </View>
      <Text numberOfLines={1} style={styles.name}>
        {title}
      </Text>
      <Text numberOfLines={1} style={styles.counts}>
        已更新{articleCnt}篇 | {followerCnt}人订阅
      </Text>
    </TouchButton>
  );
}

const WIDTH = 180;
const HEIGHT = 90;

const styles = StyleSheet.create({
  block: {paddingBottom: 15, borderTopWidth: 12, borderColor: Colors.bgColor, backgroundColor: Colors.white},
  title: {padding: 15, fontSize: Sizes.font15, fontWeight: 'bold', color: Colors.mainTextColor},
  cards: {gap: 12, paddingHorizontal: 15},
  card: {width: WIDTH, minHeight: 154},
  cover: {width: WIDTH, height: HEIGHT, borderRadius: 4, backgroundColor: Colors.bgF2},
  veil: {...StyleSheet.absoluteFill, borderRadius: 4, backgroundColor: 'rgba(0, 0, 0, 0.4)'},
  price: {
    position: 'absolute',
    left: 8,
    bottom: 8,
    paddingHorizontal: 6,
    borderRadius: 2,
    overflow: 'hidden',
    fontSize: Sizes.font11,
    lineHeight: 18,
    color: Colors.mainTextColor,
    backgroundColor: '#FFCF1F',
  },
  free: {color: Colors.white, backgroundColor: '#6FD473'},
  name: {marginTop: 8, fontSize: Sizes.font14, lineHeight: 20, fontWeight: 'bold', color: Colors.mainTextColor},
  counts: {marginTop: 2, fontSize: Sizes.font11, lineHeight: 16, color: Colors.text96},
});
