import {Image, ScrollView, StyleSheet, Text, View} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {getScrollMarginTop, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {ShareService} from '@/app/components/share/ShareService';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {MINI_APP_VOVOD_ID} from '@/app/environment';
import {DocumentLibSearch, IconDocumentLibraryLogo} from '@/app/img';
import {open} from '@/app/router';
import type {AnswerOf} from '@/packages/common/contract';
import {ActiveUserContainer, type ActiveUserProvidedProps} from '@/packages/user/containers/ActiveUserContainer';
import {openMembership} from '../Web/openMembership';
import {FeedBankService} from './FeedBankService';
import {useRequest} from './useRequest';

type Category = AnswerOf<'wexaFetchFeedBankCategories'>[number];

/** Categories that open another page instead of a list of articles. */
const externalCategories: Record<string, {event: string; open: (activeUserId?: string) => void} | undefined> = {
  WEXA_MINI_APP: {
    event: '资源库-点击课程按钮',
    open: () => void ShareService.openMiniProgram({userName: MINI_APP_VOVOD_ID}),
  },
  WEXA_VIP_WEB: {event: '资源库-点击会员按钮', open: openMembership},
};

/** The home tab that leads into the article library. */
export function ResourceLibraryTab({activeUserId}: Pick<ActiveUserProvidedProps, 'activeUserId'>) {
  const {answer: categories, hasFailed, reload} = useRequest(() => FeedBankService.fetchFeedBankCategories({}));

  function handleSearchLibrary(type: string) {
    const place = externalCategories[type];
    if (place) place.open(activeUserId);
    else open('SEARCH_LIBRARY', {categoryType: type});
  }
  return (
    <ScrollView bounces={false} showsVerticalScrollIndicator={false} style={styles.page}>
      <View style={styles.band}>
        <Image source={IconDocumentLibraryLogo} />
      </View>
      <TouchButton
        changeOpacity
        onPress={() => handleSearchLibrary('all')}
        buttonStyle={styles.search}
        style={styles.searchBox}
      >
        <Image source={DocumentLibSearch} style={styles.glass} />
        <Text style={styles.searchText}>搜索你想要的资料</Text>
      </TouchButton>
      {categories ? (
        <View style={styles.grid}>
          {categories.map((category, index) => (
            <Tile key={index} category={category} onPress={() => handleSearchLibrary(category.type)} />
          ))}
        </View>
      ) : hasFailed ? (
        <LoadFailedView reload={reload} containerStyle={styles.failed} />
      ) : (
        <LoadingView style={styles.loading} />
      )}
    </ScrollView>
  );
}

const Tile = ({category: {type, name, coverImage}, onPress}: {category: Category; onPress: () => void}) => (
  <TouchButton
    changeOpacity
    customAnalPayload={{event: externalCategories[type]?.event ?? `资源库-点击${name}`}}
    onPress={onPress}
    style={styles.tile}
  >
    <CacheImage uri={coverImage} style={styles.icon} />
    <Text numberOfLines={1} style={styles.name}>
      {name}
    </Text>
  </TouchButton>
);

const ResourceLibraryScene = () => <ActiveUserContainer component={ResourceLibraryTab} />;
export default ResourceLibraryScene;

const GAP = 15;
const TILE = (PAGE_WIDTH - 3 * GAP) / 2;
const shadow = {backgroundColor: Colors.white, boxShadow: '0 1px 8px rgba(0, 0, 0, 0.08)'};

const styles = StyleSheet.create({
  page: {flex: 1, marginTop: getScrollMarginTop(), backgroundColor: Colors.white},
  band: {
    width: PAGE_WIDTH,
    height: (PAGE_WIDTH * 340) / 750,
    paddingBottom: (PAGE_WIDTH * 82) / 750,
    alignItems: 'center',
    justifyContent: 'flex-end',
    backgroundColor: Colors.mainColor,
  },
  search: {marginTop: 20, marginHorizontal: GAP},
  searchBox: {
    ...shadow,
    height: 37,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    borderRadius: 4,
  },
  glass: {width: 14, height: 14},
  searchText: {fontSize: Sizes.font14, color: Colors.text96},
  grid: {flexDirection: 'row', flexWrap: 'wrap', gap: GAP, padding: GAP},
  tile: {
    ...shadow,
    width: TILE,
    height: (TILE * 218) / 330,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 10,
    paddingHorizontal: 10,
    borderRadius: 4,
  },
  icon: {width: 45, height: 45, borderRadius: 8},
  name: {fontSize: Sizes.font14, color: Colors.mainTextColor},
  // leaves the shadow of the search field visible
  failed: {marginTop: 12, paddingTop: 38, paddingBottom: 50},
  loading: {height: 240},
});
