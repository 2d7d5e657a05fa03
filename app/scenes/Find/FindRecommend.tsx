import {useEffect, useRef, useState} from 'react';
import {StyleSheet} from 'react-native';
import {EmptyView, LoadFailedView} from '@/app/components/lists/EmptyView';
import {RefreshScrollView} from '@/app/components/lists/RefreshScrollView';
import {BubbleGuide, type BubbleGuideHandle} from '@/app/components/overlays/BubbleGuide';
import {showToast} from '@/app/components/overlays/Toast';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {Colors} from '@/app/constants/Theme';
import {fetchFindHomeRecommendData, fetchOrBypassCache} from '@/app/services/AchvDataApi';
import type {RecommendModule, RecommendModuleConfig} from '@/packages/common/contract/discovery';
import {BannerCarousel, type CarouselBanner} from './BannerCarousel';
import type {JumpToTab} from './FindHomeIndex';
import {type PinnableModule, RecommendBlock, type RecommendBlockProps} from './RecommendBlock';
import {RecommendSkeleton} from './RecommendSkeleton';
import {getRecommendTopKeys, moduleKeyOf, sortRecommendModels, topRecommendModel} from './RecommendTop';

interface FindRecommendProps {
  /** This tab's entry in the backend's configuration. */
  config: {content?: RecommendModuleConfig[]};
  banners?: CarouselBanner[];
  jumpToTab: JumpToTab;
}

interface Recommended {
  /** In the order of the response. */
  modelsSource: RecommendModule[];
  topKeys: string[];
}

async function fetchModules(content?: RecommendModuleConfig[], noCache?: boolean): Promise<RecommendModule[]> {
  return (await fetchOrBypassCache(fetchFindHomeRecommendData, {content, noCache})).map(withoutGaps);
}

/** Removes entries without an article. */
const withoutGaps = (model: RecommendModule): RecommendModule =>
  model.type === 'plate'
    ? {...model, datas: model.datas.filter(({feed}) => feed.id)}
    : {...model, datas: model.datas.filter(({objectId}) => objectId)};

/** Recommended plates and columns, each with a few articles. Those that the user has pinned come first. */
export function FindRecommend({config, banners, jumpToTab}: FindRecommendProps) {
  const [recommended, setRecommended] = useState<Recommended>();
  const [hasFailed, setFailed] = useState(false);
  const bubble = useRef<BubbleGuideHandle>(null);

  async function refreshData({noCache}: {noCache?: boolean} = {}) {
    setFailed(false);
    try {
      const modelsSource = await fetchModules(config.content, noCache);
      if (modelsSource.length) bubble.current?.showGuide();
      setRecommended({modelsSource, topKeys: await getRecommendTopKeys()});
    } catch {
      setFailed(true);
    }
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: loads once when the page opens; later the user refreshes
  useEffect(() => {
    refreshData();
  }, []);

  async function onTopPress(model: PinnableModule) {
    if (bubble.current?.isGuideShowed) bubble.current.hideGuide();
    try {
      const topKeys = await topRecommendModel(model);
      setRecommended(old => old && {...old, topKeys});
    } catch {
      showToast({text: '置顶失败'});
    }
  }

  return (
    <RefreshScrollView
      refreshDatas={() => refreshData()}
      style={[styles.page, !recommended && hasFailed && styles.failed]}
      contentContainerStyle={styles.content}
    >
      <BannerCarousel dataSource={banners} style={styles.banners} />
      {recommended ? (
        <Modules {...recommended} onTopPress={onTopPress} jumpToTab={jumpToTab} />
      ) : hasFailed ? (
        <LoadFailedView reload={() => refreshData({noCache: true})} />
      ) : (
        <RecommendSkeleton />
      )}
      <BubbleGuide
        ref={bubble}
        guideKey="find_recommend_top"
        content="点这里把喜欢的模块置顶上来哦"
        arrowOffset={-11}
        style={styles.bubble}
      />
    </RefreshScrollView>
  );
}

type ModulesProps = Recommended & Omit<RecommendBlockProps, 'model'>;

function Modules({modelsSource, topKeys, ...operations}: ModulesProps) {
  const models: PinnableModule[] = sortRecommendModels(modelsSource, topKeys);
  if (!models.length) return <EmptyView />;
  const keys = models.map(moduleKeyOf);
  // the response may contain a group twice, so the key also has the number of its occurrence
  return models.map((model, index) => (
    <RecommendBlock key={`${keys[index]} ${index - keys.indexOf(keys[index])}`} model={model} {...operations} />
  ));
}

const styles = StyleSheet.create({
  page: {flex: 1, width: PAGE_WIDTH, backgroundColor: Colors.bgColor},
  failed: {backgroundColor: Colors.white},
  content: {paddingBottom: 12},
  banners: {paddingTop: 2, paddingBottom: 16, backgroundColor: Colors.white},
  bubble: {top: (PAGE_WIDTH - 21) / 2 + 18 - 23, right: 5},
});
