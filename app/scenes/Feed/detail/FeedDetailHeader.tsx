import {LinearGradient} from 'expo-linear-gradient';
import {memo} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {NAV_BAR_HEIGHT, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DefaultPhoto} from '@/app/img';
import {open} from '@/app/router';
import {smallImage, transformTime} from '@/app/services/CommonUtils';
import {isLocalPicture} from '@/app/services/imageAddresses';

export interface FeedDetailHeaderProps {
  title?: string;
  cover?: string;
  /** Whether the article is a one-line post, which has a smaller cover. */
  isTopic?: boolean;
  pubTime?: string | number | Date;
  readCount?: number;
  wordCount?: number;
  showReadCount?: boolean;
  /** Called with the distance from the top of the cover to its texts. */
  onTextTop?: (top: number) => void;
}

const coverHeight = (isTopic?: boolean) => (isTopic ? (PAGE_WIDTH * 2) / 3 : PAGE_WIDTH);

export const FeedDetailHeader = memo((props: FeedDetailHeaderProps) => {
  const {title, cover, isTopic, pubTime, readCount, wordCount, showReadCount, onTextTop} = props;
  const size = isLocalPicture(cover) ? '' : '?imageView2/0/w/500/format/jpg';
  const view = () => open('FULL_IMAGE_VIEWER', {imageUrls: [{url: `${cover}${size}`}]});
  return (
    <TouchButton style={styles.ground} onPress={cover ? view : undefined} accessibilityHint={cover && '查看封面'}>
      <Image source={DefaultPhoto} resizeMode="cover" style={[styles.picture, styles.faint]} />
      {Boolean(cover) && <CacheImage uri={smallImage(cover, PAGE_WIDTH, PAGE_WIDTH)} style={styles.picture} />}
      <LinearGradient colors={SHADE} locations={SHADE_AT} style={[styles.shade, {minHeight: coverHeight(isTopic)}]}>
        <View onLayout={({nativeEvent}) => onTextTop?.(nativeEvent.layout.y)}>
          <Text style={[styles.title, isTopic && styles.post]}>{String(title ?? '').trim()}</Text>
          <View style={styles.facts}>
            {Boolean(pubTime) && <Text style={styles.fact}>{transformTime(new Date(pubTime!).getTime() / 1000)}</Text>}
            {wordCount !== undefined && <Text style={styles.fact}>字数 {wordCount}</Text>}
            {readCount !== undefined && showReadCount !== false && <Text style={styles.fact}>阅读 {readCount}</Text>}
          </View>
        </View>
      </LinearGradient>
    </TouchButton>
  );
});

/** Dark at the top, for the bar's white icons, and at the bottom, for the title. The picture shows between them. */
const SHADE = [Colors.alphaBlack04, Colors.alphaBlack02, Colors.alphaBlack03, Colors.alphaBlack07] as const;
const SHADE_AT = [0, 0.35, 0.6, 1] as const;
const FACT = 16;

const styles = StyleSheet.create({
  ground: {backgroundColor: Colors.blue7B},
  picture: {...StyleSheet.absoluteFill, width: '100%', height: '100%'},
  // the default picture is faint, since texts are shown on it
  faint: {opacity: 0.15},
  shade: {
    justifyContent: 'flex-end',
    // a long post makes the cover higher, and must not reach under the bar
    paddingTop: NAV_BAR_HEIGHT,
    paddingHorizontal: 25,
    paddingBottom: 20,
  },
  title: {fontSize: Sizes.font24, lineHeight: 33, fontWeight: 'bold', color: Colors.white},
  // a post shows its whole text here, instead of a title
  post: {fontSize: Sizes.font18, lineHeight: 26},
  facts: {flexDirection: 'row', gap: 15, minHeight: FACT, marginTop: 10},
  fact: {fontSize: Sizes.font12, lineHeight: FACT, color: Colors.alphaWhite08},
});
