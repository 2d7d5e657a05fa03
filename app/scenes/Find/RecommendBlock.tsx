import {Image, ScrollView, StyleSheet, Text, View} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {Divider} from '@/app/components/Divider';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {
  DiscoveryEmotion,
  DiscoveryExamination,
  DiscoveryNovel,
  DiscoveryPlane,
  DiscoveryPoetry,
  DiscoveryStudent,
  DiscoveryTeacher,
  DiscoveryWorld,
  FindPlateIcon,
  FindTopNor,
  FindTopSel,
} from '@/app/img';
import {open} from '@/app/router';
import type {RecommendModule} from '@/packages/common/contract/discovery';
import type {JumpToTab} from './FindHomeIndex';
import {RecommendArticleCard} from './RecommendArticleCard';
import {RecommendArticleRow} from './RecommendArticleRow';

export type PinnableModule = RecommendModule & {isTop?: boolean};

export interface RecommendBlockProps {
  model: PinnableModule;
  onTopPress: (model: PinnableModule) => void;
  jumpToTab: JumpToTab;
}

/** A plate or a column with a few of its articles. */
export function RecommendBlock({model, onTopPress, jumpToTab}: RecommendBlockProps) {
  const {type, groupId, title, isTop} = model;
  const openPlate = () => type === 'plate' && jumpToTab('plate', groupId, true);
  const onMorePress = () => {
    if (type === 'interest') open('GROUP_DETAIL_VIEW', {groupId, groupType: 'interest'});
    else openPlate();
  };
  return (
    <View style={styles.block}>
      <View style={styles.header}>
        <ModelIcon {...model} />
        <TouchButton
          analPayload={{event: '发现-推荐-点击推荐版块标题'}}
          onPress={openPlate}
          buttonStyle={styles.titleButton}
        >
          <Text accessibilityRole="header" numberOfLines={1} style={styles.title}>
            {title}
          </Text>
        </TouchButton>
        <View style={styles.gap} />
        <TouchButton
          accessibilityLabel={isTop ? '取消置顶' : '置顶'}
          onPress={() => onTopPress(model)}
          style={styles.pin}
        >
          <Image source={isTop ? FindTopSel : FindTopNor} />
        </TouchButton>
      </View>
      <Articles {...model} />
      <Divider />
      <TouchButton
        changeUnderlayColor
        analPayload={{event: '发现-推荐-点击推荐版块更多按钮'}}
        onPress={onMorePress}
        style={styles.more}
      >
        <Text style={styles.moreText}>更多</Text>
      </TouchButton>
    </View>
  );
}

function Articles(model: RecommendModule) {
  if (model.type === 'plate') {
    return model.datas.map((data, index) => (
      <RecommendArticleRow key={data.feed.id} data={data} isLast={index === model.datas.length - 1} />
    ));
  }
  return (
    model.type === 'interest' && (
      <ScrollView
        horizontal
        nestedScrollEnabled
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={styles.cards}
      >
        {model.datas.map(data => (
          <RecommendArticleCard key={data.objectId} data={data} />
        ))}
      </ScrollView>
    )
  );
}

const icons: Record<string, typeof FindPlateIcon> = {
  'discovery_plane.png': DiscoveryPlane,
  'discovery_student.png': DiscoveryStudent,
  'discovery_examination.png': DiscoveryExamination,
  'discovery_teacher.png': DiscoveryTeacher,
  'discovery_novel.png': DiscoveryNovel,
  'discovery_world.png': DiscoveryWorld,
  'discovery_emotion.png': DiscoveryEmotion,
  'discovery_poetry.png': DiscoveryPoetry,
};

const ModelIcon = ({iconName, iconUri}: Pick<RecommendModule, 'iconName' | 'iconUri'>) =>
  !iconName && iconUri ? (
    <CacheImage uri={iconUri} defaultSource={FindPlateIcon} style={styles.icon} />
  ) : (
    <Image source={icons[iconName ?? ''] ?? FindPlateIcon} style={styles.icon} />
  );

const ICON = 25;

const styles = StyleSheet.create({
  block: {width: PAGE_WIDTH, marginTop: 12, backgroundColor: Colors.white},
  header: {minHeight: 50, flexDirection: 'row', alignItems: 'center', paddingLeft: 15},
  icon: {width: ICON, height: ICON, marginRight: 8, borderRadius: 4},
  titleButton: {flexShrink: 1},
  title: {fontSize: Sizes.font16, fontWeight: 'bold', color: Colors.mainTextColor},
  gap: {flexGrow: 1},
  pin: {width: 46, height: 46, alignItems: 'center', justifyContent: 'center'},
  cards: {paddingRight: 15},
  more: {minHeight: 47, alignItems: 'center', justifyContent: 'center'},
  moreText: {fontSize: Sizes.font15, color: Colors.text96},
});
