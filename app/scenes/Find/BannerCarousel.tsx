import {ScrollView, type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors} from '@/app/constants/Theme';
import {smallImage} from '@/app/services/imageAddresses';
import {LinkRouter} from '@/app/services/LinkRouter';
import {anything, array, object, text, textOrEmpty} from '@/packages/common/schemas';
import {useInfiniteCarousel} from './useInfiniteCarousel';

export interface CarouselBanner {
  /** "link", "feed" or "group". */
  type?: string;
  cover: string;
  content?: {url?: string; title?: string; useWebLinking?: boolean; [more: string]: unknown};
}

export const carouselBannersSchema = array(object<CarouselBanner>({type: text, cover: textOrEmpty, content: anything}));

interface BannerCarouselProps {
  dataSource?: CarouselBanner[];
  style?: StyleProp<ViewStyle>;
}

/** A single banner, or several that advance automatically. A press opens the banner's link. */
export function BannerCarousel({dataSource = [], style}: BannerCarouselProps) {
  if (dataSource.length > 1) return <Carousel banners={dataSource} style={style} />;
  return (
    dataSource.length === 1 && (
      <View style={styles.single}>
        <BannerPicture banner={dataSource[0]} width={SINGLE} height={SINGLE / 2} size={SINGLE} />
      </View>
    )
  );
}

function Carousel({banners, style}: {banners: CarouselBanner[]; style?: StyleProp<ViewStyle>}) {
  const {rounds, selectedPage, ...scrolling} = useInfiniteCarousel(banners.length, ITEM);
  return (
    <View style={style}>
      <ScrollView
        {...scrolling}
        horizontal
        nestedScrollEnabled
        // not `snapToInterval`: Android rounds it down to whole pixels, and the error grows with each picture
        snapToOffsets={rounds.map((_, index) => index * ITEM)}
        decelerationRate="fast"
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={16}
        contentContainerStyle={styles.content}
        style={styles.snapping}
      >
        {rounds.map((page, index) => (
          <View key={index} style={styles.item}>
            <BannerPicture
              banner={banners[page]}
              width={ITEM - 2 * GAP}
              height={CAROUSEL_HEIGHT}
              size={ITEM}
              isCopy={Math.floor(index / banners.length) !== 1}
            />
          </View>
        ))}
      </ScrollView>
      <View style={styles.dots}>
        {banners.map((_, index) => (
          <View key={index} style={[styles.dot, index === selectedPage && styles.selectedDot]} />
        ))}
      </View>
    </View>
  );
}

interface BannerPictureProps {
  banner: CarouselBanner;
  width: number;
  height: number;
  /** The width in which the picture is requested. */
  size: number;
  /** Whether this is a copy for endless scrolling. Keyboards and screen readers skip it. */
  isCopy?: boolean;
}

const OUT_OF_REACH = {'aria-hidden': true, focusable: false, tabIndex: -1} as const;

function BannerPicture({banner, width, height, size, isCopy}: BannerPictureProps) {
  const {cover, content} = banner;
  const {url, title, useWebLinking} = content ?? {};
  const openBanner = () =>
    void LinkRouter.openLinkingUrl({url, title, bannerImage: cover, useWebLinking, showInWeb: true});
  return (
    <TouchButton {...(isCopy && OUT_OF_REACH)} accessibilityLabel={title} onPress={url ? openBanner : undefined}>
      <CacheImage uri={smallImage(cover, size, size / 2)} style={[styles.picture, {width, height}]} />
    </TouchButton>
  );
}

const SINGLE = PAGE_WIDTH - 30;
const ITEM = PAGE_WIDTH - 21;
const GAP = 5;
/** Height of the pictures in a carousel; a single banner is slightly less high. */
export const CAROUSEL_HEIGHT = ITEM / 2;
const DOT = 5;

const styles = StyleSheet.create({
  single: {alignItems: 'center', paddingTop: 2, paddingBottom: 16, backgroundColor: Colors.white},
  content: {paddingHorizontal: (PAGE_WIDTH - ITEM) / 2},
  // browsers snap by `scrollSnapType` and `scrollSnapAlign`
  snapping: {scrollSnapType: 'x mandatory'} as object,
  item: {width: ITEM, alignItems: 'center', scrollSnapAlign: 'center'} as object,
  picture: {borderRadius: 5, backgroundColor: Colors.bgColor},
  dots: {
    position: 'absolute',
    bottom: 9,
    left: 0,
    right: 0,
    flexDirection: 'row',
    justifyContent: 'center',
    gap: 7,
    pointerEvents: 'none',
  },
  dot: {width: DOT, height: DOT, borderRadius: 2.5, opacity: 0.5, backgroundColor: Colors.white},
  selectedDot: {width: 2 * DOT, opacity: 1},
});
