import {LinearGradient} from 'expo-linear-gradient';
import {memo} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {smallImage} from '@/app/services/imageAddresses';
import {authorName} from '../parts/AuthorLink';
import type {ArticleCellProps} from './ArticleFrame';
import {openArticleWithPreview} from './openArticleWithPreview';

const WIDTH = PAGE_WIDTH - 30;
const HEIGHT = (WIDTH / 69) * 20;
const shade = [Colors.alphaWhite00, Colors.alphaBlack04] as const;

/** One article in a list of recommended ones. */
export const ArticleRecommend = memo((cell: ArticleCellProps) => {
  const {feed = {}, creator, passedProps} = cell;
  const {id, title = '', cover, anonymousFlag} = feed;
  return (
    <View style={[styles.block, passedProps?.isLastRow && styles.last]}>
      <TouchButton changeOpacity onPress={id ? () => openArticleWithPreview(cell) : undefined} style={styles.card}>
        {Boolean(cover) && <CacheImage uri={smallImage(cover, WIDTH, HEIGHT)} style={StyleSheet.absoluteFill} />}
        <LinearGradient colors={shade} style={styles.texts}>
          <Text numberOfLines={1} style={styles.title}>
            {title.trim()}
          </Text>
          <Text numberOfLines={1} style={styles.author}>{`文 / ${authorName(creator, anonymousFlag)}`}</Text>
        </LinearGradient>
      </TouchButton>
    </View>
  );
});
export default ArticleRecommend;

const styles = StyleSheet.create({
  block: {paddingTop: 12, paddingHorizontal: 15, backgroundColor: Colors.white},
  last: {paddingBottom: 17},
  card: {width: WIDTH, minHeight: HEIGHT, borderRadius: 4, overflow: 'hidden', backgroundColor: Colors.bgF2},
  texts: {flex: 1, minHeight: HEIGHT, justifyContent: 'flex-end', paddingHorizontal: 15, paddingBottom: 10},
  title: {fontSize: Sizes.font16, lineHeight: 22, fontWeight: 'bold', color: Colors.white},
  author: {fontSize: Sizes.font12, lineHeight: 17, color: Colors.alphaWhite08},
});
