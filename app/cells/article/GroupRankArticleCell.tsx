import {memo} from 'react';
import {StyleSheet} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {Colors} from '@/app/constants/Theme';
import {smallImage} from '@/app/services/imageAddresses';
import {CompactArticle} from './CompactArticle';
import {type GroupArticle, isRecommended, timeOf} from './groupArticles';

export const GroupRankArticleCell = memo((row: GroupArticle) => {
  const cover = row.feed?.cover;
  const isEssence = row.passedProps?.showEssence && isRecommended(row);
  return (
    <CompactArticle
      cell={row}
      pubTime={timeOf(row)}
      tags={{isSingle: false, specialTagTypes: isEssence ? ['essence'] : []}}
      aside={Boolean(cover) && <CacheImage uri={smallImage(cover, COVER, COVER)} style={styles.cover} />}
      divider="between"
    />
  );
});

const COVER = 56;

const styles = StyleSheet.create({
  cover: {width: COVER, height: COVER, marginLeft: 15, borderRadius: 4, backgroundColor: Colors.bgF2},
});
