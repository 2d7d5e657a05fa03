import {Image, ScrollView, StyleSheet, Text, View} from 'react-native';
import {atLeastZero} from '@/app/cells/groups/GroupRow';
import {CardSpace} from '@/app/cells/strips/CardSpace';
import {CacheImage} from '@/app/components/CacheImage';
import {TouchButton} from '@/app/components/TouchButton';
import {calcuStatFromParam} from '@/app/constants/attribution';
import type {RankData} from '@/app/constants/RankBoardConfig';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ActivityArticlele, ActivityPeople} from '@/app/img';
import {open} from '@/app/router';
import {smallImage} from '@/app/services/imageAddresses';
import {openActivitySquare} from '../Activity/openActivitySquare';
import {RankSection} from './RankSection';

interface Activity {
  id: string;
  name?: string;
  bannerImg?: string;
  coverCssColor?: string;
  articleCnt?: number;
  joinCnt?: number;
  subType?: string;
}

interface ActivityRankSectionProps {
  rankData: RankData;
  data?: {plateList?: {groupId: string}[]; groupList?: Activity[]};
}

export function ActivityRankSection({rankData, data = {}}: ActivityRankSectionProps) {
  const {plateList = [], groupList = []} = data;
  if (!plateList.length) return null;
  const activities = plateList.flatMap(({groupId}) => groupList.findLast(({id}) => id === groupId) ?? []);
  return (
    <RankSection rankData={rankData} onMore={openActivitySquare}>
      <ScrollView
        horizontal
        bounces={false}
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={styles.cards}
      >
        {activities.map((activity, index) => (
          <CardSpace key={activity.id} index={index} isLast={index === activities.length - 1}>
            <ActivityRankItem {...activity} />
          </CardSpace>
        ))}
      </ScrollView>
    </RankSection>
  );
}

function ActivityRankItem({id: groupId, name, bannerImg, coverCssColor, articleCnt, joinCnt, subType}: Activity) {
  const from = calcuStatFromParam('activity', {source: 'find', subSource: '', objectId: groupId});
  return (
    <TouchButton
      changeOpacity
      onPress={() => open('ACTIVITY_PRACTICE_DETAILS', {groupId, groupType: subType, from})}
      style={styles.card}
    >
      <CacheImage uri={bannerImg && smallImage(bannerImg, WIDTH, HEIGHT)} style={styles.cover} />
      <View style={[styles.panel, {backgroundColor: coverCssColor || Colors.greyD2}]}>
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        <View style={styles.counts}>
          <Image source={ActivityArticlele} />
          <Text style={styles.count}>{atLeastZero(articleCnt)}</Text>
          <Image source={ActivityPeople} style={styles.people} />
          <Text style={styles.count}>{atLeastZero(joinCnt)}</Text>
        </View>
      </View>
    </TouchButton>
  );
}

const WIDTH = 210;
const HEIGHT = 112;

const styles = StyleSheet.create({
  cards: {paddingVertical: 12},
  card: {width: WIDTH, borderRadius: 4, overflow: 'hidden'},
  cover: {width: WIDTH, height: HEIGHT, backgroundColor: Colors.bgF2},
  panel: {height: 65, justifyContent: 'center', gap: 6, paddingHorizontal: 12},
  name: {fontSize: Sizes.font15, lineHeight: 21, fontWeight: 'bold', color: Colors.white},
  counts: {flexDirection: 'row', alignItems: 'center', gap: 4},
  count: {fontSize: Sizes.font12, lineHeight: 16, color: Colors.white},
  people: {marginLeft: 10},
});
