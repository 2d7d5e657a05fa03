import {memo, type Ref, useEffect, useRef, useState} from 'react';
import {Image, type ImageSourcePropType, StyleSheet, Text, View} from 'react-native';
import {Outlines, outlined} from '@/app/components/lists/Outlines';
import {TouchButton} from '@/app/components/TouchButton';
import {useHandle} from '@/app/components/useHandle';
import {PLATE} from '@/app/constants/GroupTypes';
import {Colors, Sizes} from '@/app/constants/Theme';
import {PlateArrowDown, PlateArrowUp} from '@/app/img';
import {open} from '@/app/router';
import {BannerCarousel, CAROUSEL_HEIGHT, type CarouselBanner, carouselBanners} from '@/app/scenes/Find/BannerCarousel';
import {fetchRecommendBanners, readSurely} from '@/app/services/AchvDataApi';
import {closedUp} from '@/app/services/CommonUtils';
import {take} from '@/packages/common/kinds';
import {RecommendTeacherList} from '../teachers/RecommendTeacherList';
import type {CardStripHandle} from './CardStrip';
import type {MemberStripProps} from './groupMemberHelpers';
import {HotColumns} from './HotColumnList';
import {MemberAvatar} from './MemberAvatar';

export interface PlateIntroViewHandle {
  /** Loads the banners and the strip anew. */
  refreshDatas(): Promise<unknown>[];
}

export interface PlateIntroViewProps extends Pick<MemberStripProps, 'site' | 'membDetailInfos'> {
  groupId: string;
  hasBanner?: boolean;
  isTeacherPlate?: boolean;
  /** It folded out or in: what lies below has moved. */
  isDisplay?: (isOut: boolean) => void;
  ref?: Ref<PlateIntroViewHandle>;
}

/** The head of a plate. Without a page that refreshes it, it shows only what is held. */
export const PlateIntroView = memo(function PlateIntroView(props: PlateIntroViewProps) {
  const {groupId, hasBanner, isTeacherPlate, ref} = props;
  const [banners, setBanners] = useState<CarouselBanner[]>([]);
  // a page that loads it keeps the room of what is on its way, or the articles would slide from under the finger
  const [isAwaited, setAwaited] = useState(Boolean(ref));
  const strip = useRef<CardStripHandle>(null);
  const wasLoaded = useRef(false);

  async function fetchBanners(noCache: boolean) {
    const asked = {useType: 'plate', groupId, noCache} as const;
    const answer = await readSurely(fetchRecommendBanners, asked).catch(() => undefined);
    const come = take(carouselBanners, answer);
    if (come.length) setBanners(come);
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
  // biome-ignore lint/correctness/useExhaustiveDependencies: once; later the page asks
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
            <Outlines style={styles.banners}>
              <View style={styles.outline} />
            </Outlines>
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

/** One line of what the plate is for; folded out, all of it and who looks after it. */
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
      <Text style={styles.text}>{closedUp(site.desc)}</Text>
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
  outline: {...outlined, height: CAROUSEL_HEIGHT, marginHorizontal: 15},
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
