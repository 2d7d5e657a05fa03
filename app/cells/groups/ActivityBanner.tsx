import {memo} from 'react';
import {StyleSheet, View} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import type {CellProps, PassedProps} from '@/app/components/lists/cell';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {type Attribution, calcuStatFromParam} from '@/app/constants/attribution';
import {SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {Colors} from '@/app/constants/Theme';
import {open} from '@/app/router';
import {smallImage} from '@/app/services/imageAddresses';
import {redirect} from '@/app/services/LinkRouter';

declare module '@/app/components/lists/cell' {
  interface PassedProps {
    listCellBgColor?: string;
    /**
     * `dividerTop` is the space above the first banner, `dividerHeight` above the others, `dividerBottom` below the
     * last.
     */
    dividerTop?: number;
    dividerHeight?: number;
    dividerBottom?: number;
  }
}

interface BannerProps extends Partial<CellProps> {
  type?: string;
  cover?: string;
  content?: {url?: string; title?: string; feedId?: string; groupId?: string};
}

const WIDTH = PAGE_WIDTH - 30;
const HEIGHT = (WIDTH * 26) / 69;

function openBanner({type, content = {}}: BannerProps, from?: Attribution) {
  const {url, title, feedId = '', groupId} = content;
  if (type === 'link') redirect(url, title, true, from);
  if (type === 'feed') open('FEED_DETAIL', {feedId, feedType: 'article', from: calcuStatFromParam('feed', from)});
  if (type === 'group') {
    open('GROUP_DETAIL_VIEW', {groupId, groupType: SPECIAL_COLUMN, from: calcuStatFromParam('column', from)});
  }
}

/** A picture that links to a web page, an article or a column. */
const ActivityBanner = memo((banner: BannerProps) => {
  const passed: Partial<PassedProps> = banner.passedProps ?? {};
  const {from, listCellBgColor: backgroundColor} = passed;
  const paddingTop = passed.index === 0 ? passed.dividerTop : passed.dividerHeight;
  const paddingBottom = passed.isLastRow ? passed.dividerBottom : 0;
  return (
    <View style={[styles.row, {paddingTop, paddingBottom, backgroundColor}]}>
      <TouchButton changeOpacity accessibilityLabel={banner.content?.title} onPress={() => openBanner(banner, from)}>
        <CacheImage uri={banner.cover && smallImage(banner.cover, WIDTH, HEIGHT)} style={styles.cover} />
      </TouchButton>
    </View>
  );
});
export default ActivityBanner;

const styles = StyleSheet.create({
  row: {paddingHorizontal: 15},
  cover: {width: WIDTH, height: HEIGHT, borderRadius: 4, backgroundColor: Colors.bgF2},
});
