import {useEffect, useRef} from 'react';
import {ScrollView, StyleSheet, Text, View} from 'react-native';
import {PageContent} from '@/app/components/lists/PageContent';
import type {ListPropsOf, PageConfig} from '@/app/components/lists/pageConfig';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {useBlockPressesOnChange} from '@/app/components/useBlockPressesOnChange';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {ListViewLocations} from '@/app/constants/listLocations';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open} from '@/app/router';
import type {SceneProps} from '@/app/router/sceneTable';
import {FeedListContainer} from '@/packages/content/containers/FeedListContainer';
import {GroupListContainer, type GroupListProvidedProps} from '@/packages/content/containers/GroupListContainer';
import type {GroupFields} from '@/packages/content/model/records/group/Group';

const TagFeedsScene = (props: SceneProps['FEED_TAGS_LIST']) => (
  <GroupListContainer {...props} dataType="taggedPlates" component={TagFeedsView} />
);
export default TagFeedsScene;

interface TagFeedsViewProps extends GroupListProvidedProps {
  tag: string;
}

type Plate = Partial<Pick<GroupFields, 'id' | 'name' | 'articleCnt'>>;

type TaggedArticles = ListPropsOf<typeof FeedListContainer, 'from'>;

const pageConfig: PageConfig<TaggedArticles> = {
  listPropName: 'datas',
  location: ListViewLocations.TIMELINE_INDEX,
  keepEmpty: true,
  listCellProps: {from: 'from'},
};

function TagFeedsView({tag, groups, fetchDatas}: TagFeedsViewProps) {
  // if this fails, only the articles show
  const loadPlates = () => void fetchDatas().catch(() => undefined);
  // the plates load together with the articles, because they push them down
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once, when the page opens
  useEffect(loadPlates, []);
  const isAgain = useRef(false);
  /** Each later refresh of the articles reloads the plates. */
  function refreshDataDone() {
    if (isAgain.current) loadPlates();
    isAgain.current = true;
  }
  const from = {source: 'tagDetail', subSource: '', objectId: tag};
  const plates = groups ?? [];
  useBlockPressesOnChange(plates.length);
  return (
    <View style={[styles.page, plates.length > 0 && styles.white]}>
      <FeedListContainer
        component={PageContent<TaggedArticles>}
        dataType="tagFeed"
        feedType="article"
        tagName={tag}
        pageConfig={{...pageConfig, refreshDataDone}}
        from={from}
        renderHeader={() =>
          plates.length ? <Plates plates={plates} from={calcuStatFromParam('plate', from)} /> : null
        }
      />
      <NavBar title={`#${tag}`} showLeftImage />
    </View>
  );
}

const Plates = ({plates, from}: {plates: readonly Plate[]; from: string}) => (
  <View style={styles.header}>
    <Text style={styles.title}>相关版块</Text>
    <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.cards}>
      {plates.map(({id: groupId, name, articleCnt = 0}) => (
        <TouchButton
          key={groupId}
          changeOpacity
          onPress={() => open('PLATE_HOME_VIEW', {groupId, plateName: name, from})}
          style={styles.card}
        >
          <Text numberOfLines={1} style={styles.name}>
            {name}
          </Text>
          <Text style={styles.count}>{`收录${Math.max(0, articleCnt)}篇作品`}</Text>
        </TouchButton>
      ))}
    </ScrollView>
    <View style={styles.gap} />
  </View>
);

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.bgColor},
  white: {backgroundColor: Colors.white},
  header: {backgroundColor: Colors.white},
  title: {margin: 15, fontSize: Sizes.font15, fontWeight: 'bold', color: Colors.mainTextColor},
  cards: {gap: 10, paddingHorizontal: 15, paddingBottom: 15},
  card: {
    minWidth: 130,
    maxWidth: 220,
    gap: 6,
    paddingVertical: 14,
    paddingHorizontal: 15,
    borderRadius: 4,
    backgroundColor: Colors.blueF8,
  },
  name: {fontSize: Sizes.font15, color: Colors.mainTextColor},
  count: {fontSize: Sizes.font12, color: Colors.text75},
  gap: {height: 12, backgroundColor: Colors.bgColor},
});
