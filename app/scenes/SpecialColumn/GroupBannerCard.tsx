import {StyleSheet, Text, View} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {ACTIVITY, CLASS_SITE, SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open} from '@/app/router';
import {smallImage} from '@/app/services/imageAddresses';
import type {GroupFields} from '@/packages/content/model/records/group/Group';

type Shown = 'id' | 'name' | 'subType' | 'status' | 'bannerImg' | 'coverImage';
export type BannerGroup = Partial<Pick<GroupFields, Shown>>;

const WIDTH = PAGE_WIDTH - 30;
const HEIGHT = (WIDTH * 26) / 69;

const from = {source: 'find', subSource: 'recommendColumn', objectId: ''};
const KINDS: Record<string, string | undefined> = {
  [SPECIAL_COLUMN]: 'column',
  [CLASS_SITE]: 'classSite',
  [ACTIVITY]: 'activity',
};

export function GroupBannerCard({group, isExpired}: {group: BannerGroup; isExpired?: boolean}) {
  const {id: groupId, name, subType: groupType = '', bannerImg, coverImage} = group;
  const picture = bannerImg || coverImage;
  const openGroup = () =>
    open(groupType === ACTIVITY ? 'ACTIVITY_PRACTICE_DETAILS' : 'GROUP_DETAIL_VIEW', {
      groupId,
      groupType,
      from: calcuStatFromParam(KINDS[groupType] ?? '', from),
    });
  return (
    <TouchButton changeOpacity accessibilityLabel={name} onPress={openGroup} style={styles.card}>
      <CacheImage uri={picture && smallImage(picture, WIDTH, HEIGHT)} style={styles.picture} />
      {isExpired && (
        <View style={styles.band}>
          <Text style={styles.ended}>已结束</Text>
        </View>
      )}
    </TouchButton>
  );
}

const styles = StyleSheet.create({
  card: {width: WIDTH, height: HEIGHT, borderRadius: 4, overflow: 'hidden', backgroundColor: Colors.bgF2},
  picture: {width: WIDTH, height: HEIGHT},
  band: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: 28,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.alphaBlack05,
  },
  ended: {fontSize: Sizes.font13, color: Colors.white},
});
