import {memo} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DefaultPhoto} from '@/app/img';
import {open} from '@/app/router';
import {smallImage, transformTime} from '@/app/services/CommonUtils';

export interface FeedDetailHeaderProps {
  title?: string;
  cover?: string;
  /** A one-line post has a lower cover. */
  isTopic?: boolean;
  pubTime?: string | number | Date;
  readCount?: number;
  wordCount?: number;
  showReadCount?: boolean;
}

export const coverHeight = (isTopic?: boolean) => (isTopic ? (PAGE_WIDTH * 2) / 3 : PAGE_WIDTH);

const FeedDetailHeader = memo((props: FeedDetailHeaderProps) => {
  const {title, cover, isTopic, pubTime, readCount, wordCount, showReadCount} = props;
  const size = {width: PAGE_WIDTH, height: coverHeight(isTopic)};
  const view = () => open('FULL_IMAGE_VIEWER', {imageUrls: [{url: `${cover}?imageView2/0/w/500/format/jpg`}]});
  return (
    <TouchButton style={size} onPress={cover ? view : undefined} accessibilityHint={cover && '查看封面'}>
      <CacheImage uri={smallImage(cover, PAGE_WIDTH, PAGE_WIDTH)} defaultSource={DefaultPhoto} style={size} />
      <View style={[styles.shade, size]}>
        <Text style={[styles.title, isTopic && styles.post]}>{String(title ?? '').trim()}</Text>
        <View style={styles.facts}>
          {Boolean(pubTime) && <Text style={styles.fact}>{transformTime(new Date(pubTime!).getTime() / 1000)}</Text>}
          {wordCount !== undefined && <Text style={styles.fact}>字数 {wordCount}</Text>}
          {readCount !== undefined && showReadCount !== false && <Text style={styles.fact}>阅读 {readCount}</Text>}
        </View>
      </View>
    </TouchButton>
  );
});
export default FeedDetailHeader;

const styles = StyleSheet.create({
  shade: {
    position: 'absolute',
    justifyContent: 'flex-end',
    paddingHorizontal: 25,
    paddingBottom: 20,
    backgroundColor: Colors.alphaBlack03,
  },
  title: {fontSize: Sizes.font24, lineHeight: 33, fontWeight: 'bold', color: Colors.white},
  // a whole text and no title
  post: {fontSize: Sizes.font18, lineHeight: 26},
  facts: {flexDirection: 'row', gap: 15, marginTop: 10},
  fact: {fontSize: Sizes.font12, color: Colors.alphaWhite08},
});
