import {LinearGradient} from 'expo-linear-gradient';
import {type ImageSourcePropType, type ImageStyle, type StyleProp, StyleSheet, Text} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {type Attribution, calcuStatFromParam} from '@/app/constants/attribution';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DefaultPhoto} from '@/app/img';
import {open} from '@/app/router';
import {redirect} from '@/app/services/LinkRouter';

type CoverLink =
  {type: 'link'; content: {url?: string; title?: string}} | {type: 'feed'; content: {feedId: string; title?: string}};

interface DailyImageCoverProps {
  source: ImageSourcePropType;
  style?: StyleProp<ImageStyle>;
  /** What a press opens. */
  data: CoverLink;
  from: Attribution;
  /** Shows title and author on the picture. */
  showText?: boolean;
  feedTitle?: string;
  feedCreatorName?: string;
}

function onPagePressed({type, content}: CoverLink, from: Attribution) {
  if (type === 'link') redirect(content.url, content.title, true, from);
  else open('FEED_DETAIL', {...content, feedType: 'article', from: calcuStatFromParam('feed', from)});
}

/** A picture that opens an article or a link. */
export function DailyImageCover({source, style, data, from, ...texts}: DailyImageCoverProps) {
  const {showText, feedTitle, feedCreatorName} = texts;
  const {uri} = source as {uri?: string};
  return (
    <TouchButton
      changeOpacity
      activeOpacity={0.8}
      accessibilityLabel={data.content.title}
      onPress={() => onPagePressed(data, from)}
      style={styles.cover}
    >
      <CacheImage uri={uri} defaultSource={uri ? DefaultPhoto : source} style={[styles.picture, style]} />
      {showText && (
        <LinearGradient colors={SHADE} style={styles.shade}>
          <Text numberOfLines={1} style={styles.title}>
            {feedTitle}
          </Text>
          <Text numberOfLines={1} style={styles.author}>{`文 / ${feedCreatorName ?? ''}`}</Text>
        </LinearGradient>
      )}
    </TouchButton>
  );
}

const SHADE = ['rgba(255, 255, 255, 0)', Colors.alphaBlack04] as const;

const styles = StyleSheet.create({
  cover: {borderRadius: 4, overflow: 'hidden'},
  picture: {width: PAGE_WIDTH - 30, height: 200, backgroundColor: Colors.bgF2},
  shade: {
    position: 'absolute',
    top: 0,
    right: 0,
    bottom: 0,
    left: 0,
    justifyContent: 'flex-end',
    paddingHorizontal: 15,
    paddingBottom: 10,
  },
  title: {fontSize: Sizes.font16, lineHeight: 22, fontWeight: 'bold', color: Colors.white},
  author: {marginTop: 2, fontSize: Sizes.font12, lineHeight: 17, color: Colors.white},
});
