import {ScrollView, StyleSheet, View} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {open} from '@/app/router';
import {smallImage} from '@/app/services/imageAddresses';
import {LinkRouter} from '@/app/services/LinkRouter';
import type {CarouselBanner} from '../../Find/BannerCarousel';
import {useInfiniteCarousel} from '../../Find/useInfiniteCarousel';

interface CampusBannerProps {
  dataSource: CarouselBanner[];
}

const from = (objectId = '') => ({source: 'banner', subSource: '', objectId});

function openBanner({type, cover, content = {}}: CarouselBanner) {
  const {url, title} = content;
  const feedId = String(content.feedId ?? '');
  const groupId = String(content.groupId ?? '');
  if (type === 'link') {
    LinkRouter.openLinkingUrl({url, title, bannerImage: cover, showInWeb: true, statFrom: from()});
  } else if (type === 'feed' && feedId) {
    open('FEED_DETAIL', {feedId, feedType: 'article', from: calcuStatFromParam('feed', from(feedId))});
  } else if (type === 'group' && groupId) {
    open('GROUP_DETAIL_VIEW', {groupId, groupType: 'interest', from: calcuStatFromParam('column', from())});
  }
}

const Picture = ({banner}: {banner: CarouselBanner}) => (
  <TouchButton accessibilityLabel={banner.content?.title} onPress={() => openBanner(banner)}>
    <CacheImage uri={smallImage(banner.cover, PAGE_WIDTH, HEIGHT)} style={styles.picture} />
  </TouchButton>
);

export function CampusBanner({dataSource}: CampusBannerProps) {
  if (!dataSource.length) return null;
  return (
    <View style={styles.box}>
      {dataSource.length > 1 ? <Carousel banners={dataSource} /> : <Picture banner={dataSource[0]} />}
    </View>
  );
}

const PAUSE = 5000;

function Carousel({banners}: {banners: CarouselBanner[]}) {
  const {rounds, selectedPage, ...scrolling} = useInfiniteCarousel(banners.length, PAGE_WIDTH, PAUSE);
  return (
    <>
      <ScrollView
        {...scrolling}
        horizontal
        pagingEnabled
        bounces={false}
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={16}
      >
        {rounds.map((page, index) => (
          <Picture key={index} banner={banners[page]} />
        ))}
      </ScrollView>
      <View style={styles.dots}>
        {banners.map((_, index) => (
          <View key={index} style={[styles.dot, index === selectedPage && styles.selected]} />
        ))}
      </View>
    </>
  );
}

const HEIGHT = 0.4 * PAGE_WIDTH;

const styles = StyleSheet.create({
  box: {height: HEIGHT, backgroundColor: '#E0E0E0'},
  picture: {width: PAGE_WIDTH, height: HEIGHT},
  dots: {position: 'absolute', right: 10, bottom: 10, flexDirection: 'row', gap: 5, pointerEvents: 'none'},
  dot: {width: 5, height: 5, borderRadius: 2.5, opacity: 0.4, backgroundColor: 'white'},
  selected: {opacity: 1},
});
