import {memo} from 'react';
import {StyleSheet, View} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {RightDivider} from '@/app/components/Divider';
import {RowBody, TouchRow} from '@/app/components/rows/TouchRow';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {Colors} from '@/app/constants/Theme';
import {open} from '@/app/router';
import {smallImage} from '@/app/services/imageAddresses';
import {AuthorLink} from '../parts/AuthorLink';
import {articleCounts, BottomStatusView} from '../parts/BottomStatusView';
import {TitleView} from '../parts/TitleView';
import type {ArticleCellProps} from './ArticleFrame';

/** One article in a list of the latest ones. */
export const ArticleNewest = memo(({feed = {}, creator, passedProps}: ArticleCellProps) => {
  const {id: feedId, title = '', cover, reviewCount, totalCommentCount} = feed;
  const from = passedProps?.from;
  const openArticle = () => {
    if (feedId) open('FEED_DETAIL', {feedId, feedType: 'article', from: calcuStatFromParam('feed', from)});
  };
  const counts = articleCounts(feed);
  // if one of the counts is missing, their sum would be too low
  const isCounted = reviewCount !== undefined && totalCommentCount !== undefined;
  return (
    <View style={styles.block}>
      <TouchRow
        ignoresLongPress
        changeUnderlayColor
        underlayColor={Colors.bgColorF5}
        onPress={openArticle}
        style={styles.row}
      >
        <View style={styles.texts}>
          <RowBody>
            <TitleView title={title} lineNumber={1} />
          </RowBody>
          <AuthorLink creator={creator} anonymousFlag={feed.anonymousFlag} from={from} />
          <BottomStatusView {...counts} commentCount={isCounted ? counts.commentCount : 0} />
        </View>
        {Boolean(cover) && <CacheImage uri={smallImage(cover, COVER, COVER)} style={styles.cover} />}
      </TouchRow>
      {!passedProps?.isLastRow && <RightDivider />}
    </View>
  );
});
export default ArticleNewest;

const COVER = 66;

const styles = StyleSheet.create({
  block: {backgroundColor: Colors.white},
  row: {flexDirection: 'row', alignItems: 'center', gap: 24, paddingHorizontal: 15, paddingVertical: 14},
  texts: {flex: 1, minHeight: COVER, justifyContent: 'space-between'},
  cover: {width: COVER, height: COVER, borderRadius: 4, backgroundColor: Colors.bgF2},
});
