import {memo, type Ref, useEffect, useRef, useState} from 'react';
import {Image, type ImageSourcePropType, StyleSheet, Text, View} from 'react-native';
import {Skeleton, skeletonStyle} from '@/app/components/lists/Skeleton';
import {TouchButton} from '@/app/components/TouchButton';
import {useHandle} from '@/app/components/useHandle';
import {PLATE} from '@/app/constants/GroupTypes';
import {Colors, Sizes} from '@/app/constants/Theme';
import {PlateArrowDown, PlateArrowUp} from '@/app/img';
import {open} from '@/app/router';
import {
  BannerCarousel,
  CAROUSEL_HEIGHT,
  type CarouselBanner,
  carouselBannersSchema,
} from '@/app/scenes/Find/BannerCarousel';
import {fetchOrBypassCache, fetchRecommendBanners} from '@/app/services/AchvDataApi';
import {collapseEmptyLines} from '@/app/services/CommonUtils';
import {parse} from '@/packages/common/schemas';
import {RecommendTeacherList} from '../teachers/RecommendTeacherList';
import type {CardStripHandle} from './CardStrip';
import type {MemberStripProps} from './groupMemberHelpers';
import {HotColumns} from './HotColumnList';
import {MemberAvatar} from './MemberAvatar';

export interface PlateIntroViewHandle {
  /** Reloads the banners and the strip of columns or teachers. */
  refreshDatas(): Promise<unknown>[];
}

export interface PlateIntroViewProps extends Pick<MemberStripProps, 'site' | 'membDetailInfos'> {
  groupId: string;
  hasBanner?: boolean;
  isTeacherPlate?: boolean;
  /** Called when the user expands or collapses the description, which moves the content below it. */
  isDisplay?: (isOut: boolean) => void;
  ref?: Ref<PlateIntroViewHandle>;
}

/** The top of a plate's page. Without `ref` it requests nothing and shows only what the store has. */
export const PlateIntroView = memo(function PlateIntroView(props: PlateIntroViewProps) {
  const {groupId, hasBanner, isTeacherPlate, ref} = props;
  const [banners, setBanners] = useState<CarouselBanner[]>([]);
  // true while placeholders reserve the height of loading content, so that the articles below don't jump
  const [isAwaited, setAwaited] = useState(Boolean(ref));
  const strip = useRef<CardStripHandle>(null);
  const wasLoaded = useRef(false);

  async function fetchBanners(noCache: boolean) {
    const asked = {useType: 'plate', groupId, noCache} as const;
    const answer = await fetchOrBypassCache(fetchRecommendBanners, asked).catch(() => undefined);
    const loaded = parse(carouselBannersSchema, answer);
    if (loaded.length) setBanners(loaded);
  }
  function refreshDatas() {
    const noCache = wasLoaded.current;
    wasLoaded.current = true;
    const asked = [strip.current?.refreshDatas({noCache}), hasBanner && fetchBanners(noCache)];
    const started = asked.filter(Boolean) as Promise<unknown>[];
    Promise.all(started).then(() => setAwaited(false));
    return started;
  }
  useHandle(ref, {refreshDatas});
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs only once; later the page calls `refreshDatas`
  useEffect(() => {
    if (ref) refreshDatas();
  }, []);
  return (
    <View style={styles.head}>
      {hasBanner && (isAwaited || banners.length > 0) && (
        <View style={styles.bannerRoom}>
          {banners.length ? (
            <BannerCarousel dataSource={banners} style={styles.banners} />
          ) : (
            <Skeleton style={styles.banners}>
              <View style={styles.outline} />
            </Skeleton>
          )}
        </View>
      )}
      <PlateDescription {...props} />
      {isTeacherPlate ? (
        <RecommendTeacherList groupId={groupId} isAwaited={isAwaited} ref={strip} />
      ) : (
        <HotColumns groupId={groupId} isAwaited={isAwaited} ref={strip} />
      )}
      <View style={styles.band} />
    </View>
  );
});

/** One line of the plate's description. Expanded, it shows the whole text and the moderators. */
function PlateDescription({groupId, site, membDetailInfos = [], isDisplay}: PlateIntroViewProps) {
  const [showDetail, setShowDetail] = useState(false);
  const toggle = () => {
    setShowDetail(!showDetail);
    isDisplay?.(!showDetail);
  };
  const moreMember = () => open('GROUP_MEMBER', {groupId, groupType: PLATE});
  if (!showDetail) {
    return (
      <TouchButton changeOpacity onPress={toggle} buttonStyle={styles.box} style={styles.line}>
        <Text numberOfLines={1} style={styles.text}>
          {site.desc}
        </Text>
        <Fold text="展开" icon={PlateArrowDown} />
      </TouchButton>
    );
  }
  return (
    <View style={[styles.box, styles.whole]}>
      <Text style={styles.text}>{collapseEmptyLines(site.desc)}</Text>
      <View style={styles.line}>
        <TouchButton
          changeOpacity
          accessibilityLabel="版主"
          onPress={moreMember}
          buttonStyle={styles.moderators}
          style={styles.members}
        >
          <Text style={styles.caption}>版主</Text>
          {membDetailInfos.slice(0, 5).map(({userInfo}) => (
            <MemberAvatar key={userInfo.id} user={userInfo} style={styles.moderator} />
          ))}
        </TouchButton>
        <TouchButton changeOpacity hitSlop={10} onPress={toggle}>
          <Fold text="收起" icon={PlateArrowUp} />
        </TouchButton>
      </View>
    </View>
  );
}

const Fold = ({text, icon}: {text: string; icon: ImageSourcePropType}) => (
  <View style={styles.fold}>
    <Text style={styles.foldText}>{text}</Text>
    <Image source={icon} />
  </View>
);

const styles = StyleSheet.create({
  head: {backgroundColor: Colors.white},
  bannerRoom: {minHeight: 2 + CAROUSEL_HEIGHT + 16},
  banners: {paddingTop: 2, paddingBottom: 16},
  outline: {...skeletonStyle, height: CAROUSEL_HEIGHT, marginHorizontal: 15},
  box: {
    marginHorizontal: 15,
    marginVertical: 4,
    paddingHorizontal: 12,
    borderRadius: 5,
    backgroundColor: Colors.blueF6,
  },
  whole: {paddingTop: 11},
  line: {minHeight: 42, flexDirection: 'row', alignItems: 'center', gap: 10},
  text: {flexShrink: 1, flexGrow: 1, fontSize: Sizes.font14, lineHeight: 20, color: Colors.text75},
  moderators: {flex: 1},
  members: {minHeight: 42, flexDirection: 'row', alignItems: 'center', gap: 6},
  moderator: {borderColor: '#71b3f4'},
  caption: {marginRight: 4, fontSize: Sizes.font14, lineHeight: 20, fontWeight: 'bold', color: Colors.text96},
  fold: {flexDirection: 'row', alignItems: 'center', gap: 3},
  foldText: {fontSize: Sizes.font13, lineHeight: 18, color: Colors.mainColor},
  band: {height: 12, backgroundColor: Colors.bgColor},
});
