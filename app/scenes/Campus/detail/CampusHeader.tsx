import {Image, StyleSheet, Text, View} from 'react-native';
import {atLeastZero} from '@/app/cells/groups/GroupRow';
import {CacheImage} from '@/app/components/CacheImage';
import {Divider} from '@/app/components/Divider';
import {LINE_HEIGHT_SCALE} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DefaultPhoto, SchoolMore, SchoolServiceLarge} from '@/app/img';
import {open} from '@/app/router';
import {delHtmlTag} from '@/app/services/HtmlTextUtils';
import {smallImage} from '@/app/services/imageAddresses';
import {FadingLineEnd} from '../../Group/blocks/FadingLineEnd';
import {GroupFollowButton} from '../../Group/blocks/GroupFollowButton';
import {HeadCard} from '../../Group/blocks/HeadCard';
import {eventIfFromFind, isRecognized} from '../../Group/column/column';
import type {GroupPageProps} from '../../Group/groupPage';
import {CampusMonth} from './CampusMonth';
import type {CampusData} from './campusData';

export interface CampusHeaderProps extends Pick<GroupPageProps, 'site' | 'groupId' | 'comeFrom'> {
  campusData?: CampusData;
}

export function CampusHeader({site, groupId, comeFrom, campusData = {}}: CampusHeaderProps) {
  const {name, coverImage, articleCnt, classSiteCnt, statData} = site;
  // groups loaded by a list have no `statData`: show no figures until `achvData` has arrived, then zeros
  const monthly = statData?.monthly ?? (campusData.achvData && {});
  const html = campusData.achvData?.generalInfo.data.generalInfoContent ?? '';
  return (
    <HeadCard color={Colors.campusColor}>
      <View style={styles.top}>
        <View>
          <CacheImage uri={smallImage(coverImage, COVER, COVER)} defaultSource={DefaultPhoto} style={styles.cover} />
          {isRecognized(site) && <Image source={SchoolServiceLarge} accessibilityLabel="已认证" style={styles.badge} />}
        </View>
        <View style={styles.texts}>
          <Text numberOfLines={2} style={styles.name}>
            {name}
          </Text>
          <CampusIntro html={html} comeFrom={comeFrom} />
          <View style={styles.line}>
            <Text numberOfLines={1} style={styles.counts}>
              作品 {atLeastZero(articleCnt)} · 班级 {atLeastZero(classSiteCnt)}{' '}
            </Text>
            <GroupFollowButton
              groupId={groupId}
              subType="campus"
              customAnalPayload={eventIfFromFind(comeFrom, '发现-校园-点击学校关注按钮')}
            />
          </View>
        </View>
      </View>
      <Divider />
      <CampusMonth monthly={monthly} />
    </HeadCard>
  );
}

function CampusIntro({html, comeFrom}: {html: string; comeFrom?: string}) {
  const text = delHtmlTag(html).trim();
  if (!text) return null;
  return (
    <TouchButton
      changeOpacity
      accessibilityLabel="学校简介"
      customAnalPayload={eventIfFromFind(comeFrom, '发现-校园-点击学校简介')}
      onPress={() => open('BANNER_DETAIL', {title: '学校简介', html})}
      style={styles.intro}
    >
      <Text numberOfLines={2} style={styles.introText}>
        {text}
      </Text>
      <FadingLineEnd>
        <View style={styles.more}>
          <Text style={styles.moreText}>详情</Text>
          <Image source={SchoolMore} />
        </View>
      </FadingLineEnd>
    </TouchButton>
  );
}

const COVER = 78;
const LINE = 18;

const styles = StyleSheet.create({
  top: {flexDirection: 'row', gap: 12, paddingTop: 24, paddingBottom: 16, paddingHorizontal: 18},
  cover: {width: COVER, height: COVER, borderRadius: 5},
  badge: {position: 'absolute', right: -6, top: COVER - 16},
  texts: {flex: 1, gap: 6},
  name: {fontSize: Sizes.font18, lineHeight: 24, fontWeight: 'bold', color: Colors.mainTextColor},
  line: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8},
  counts: {flexShrink: 1, fontSize: Sizes.font12, color: Colors.text96},
  // two lines, so that the link at the end doesn't cover a short text
  intro: {minHeight: 2 * LINE * LINE_HEIGHT_SCALE},
  introText: {fontSize: Sizes.font12, lineHeight: LINE, color: Colors.text75},
  more: {flexDirection: 'row', alignItems: 'center', gap: 3},
  moreText: {fontSize: Sizes.font12, lineHeight: LINE, color: Colors.mainColor},
});
