import {useState} from 'react';
import {Image, ScrollView, StyleSheet, Text, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {EmptyView, LoadFailedView} from '@/app/components/lists/EmptyView';
import {useFirstLoad} from '@/app/components/lists/useFirstLoad';
import {NavBar} from '@/app/components/NavBar';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {RecommendTagsConfig} from '@/app/constants/AppConfigTables';
import {DEFAULT_NO_CONTENT} from '@/app/constants/EmptyStateTypes';
import {Colors, Sizes} from '@/app/constants/Theme';
import {Search} from '@/app/img';
import {open} from '@/app/router';
import type {SceneProps} from '@/app/router/sceneTable';
import type {PublishTargets, RecommendSource} from '@/packages/common/contract/publishTags';
import {PublishContainer, type PublishProvidedProps} from '@/packages/content/containers/PublishContainer';
import {parseContribution} from '../contributions';
import {fetchRecommendTags} from './PublishTagService';
import {SelectedTagsBar} from './SelectedTagsBar';
import {searchFieldStyles} from './TagSearchBar';
import {TagSection} from './TagSection';
import {TagTabBar} from './TagTabBar';
import {keyOfRow, type TagsOfKind} from './tagTypes';
import {type SubmissionProps, useSubmission} from './useSubmission';
import {useSubmissionTags} from './useSubmissionTags';

const TABS: {name: string; sources: RecommendSource[]; maxLength: number; empty?: string}[] = [
  {name: '推荐', sources: ['activityData', 'interestData'], maxLength: 3},
  {name: '我的', sources: ['myClassSiteData', 'myInterestData'], maxLength: 5, empty: '快去找你的班级和创建专栏哟'},
];

type Answer = {[source: string]: PublishTargets};

const sectionsOf = (answer: Answer): TagsOfKind[] =>
  Object.entries(RecommendTagsConfig).flatMap(([dataKey, look]) =>
    answer[dataKey] ? [{...answer[dataKey], ...look, dataKey: dataKey as RecommendSource}] : [],
  );

const plateOf = (ctrbTags: string[] = []) =>
  ctrbTags.map(parseContribution).find(({kind, id}) => kind === 'plate' && id)?.id;

/** Selects the groups to which an article is contributed. */
function SubmissionManagerView(props: SubmissionProps & Pick<PublishProvidedProps, 'activeUserId'>) {
  const {feedId, tags = [], ctrbTags, activeUserId: userId} = props;
  const {selectTags, allTags, recommendTags, setRecommendTags, toggleSelectTag, chosen} = useSubmissionTags(props);
  const [recommendTab, setRecommendTab] = useState(0);
  const [openTagItem, setOpenTagItem] = useState('');
  const {isSubmitting, submit} = useSubmission(props, chosen);
  const {state, reload} = useFirstLoad(
    fetchRecommendTags,
    {feedId, userId, tags, plateId: plateOf(ctrbTags)},
    (answer: Answer) => setRecommendTags(sectionsOf(answer)),
  );

  const changeTab = (tab: number) => {
    setOpenTagItem('');
    setRecommendTab(tab);
  };
  const {sources, maxLength} = TABS[recommendTab];
  const shown = recommendTags.filter(({dataKey, data}) => data.length && sources.some(source => source === dataKey));
  return (
    <View style={styles.page}>
      <View style={styles.spacer} />
      <ScrollView contentContainerStyle={styles.content}>
        <TouchButton
          changeOpacity
          onPress={() => open('SEARCH_TAG', {selectTags, feedId})}
          style={[searchFieldStyles.box, styles.search]}
        >
          <Image source={Search} />
          <Text style={styles.searchText}>搜索更多投稿标签</Text>
        </TouchButton>
        <SelectedTagsBar selectTags={allTags} toggleSelectTag={toggleSelectTag} />
        <Divider />
        <TagTabBar tabs={TABS} activeTab={recommendTab} changeTab={changeTab} />
        {shown.map(section => (
          <TagSection
            key={section.dataKey}
            data={section}
            showAllBtn
            maxLength={maxLength}
            selectTags={allTags}
            openTagItem={openTagItem}
            toggleSelectTag={toggleSelectTag}
            toggleOpenTag={(type, index, isOpen) => setOpenTagItem(isOpen ? keyOfRow(type, index) : '')}
          />
        ))}
        {state === 'failed' && <LoadFailedView reload={reload} />}
        {state === 'ready' && !shown.length && (
          <EmptyView emptyType={DEFAULT_NO_CONTENT} desc={TABS[recommendTab].empty} />
        )}
      </ScrollView>
      <NavBar title="投稿管理" showLeftImage showRightText rightText="完成" rightClickEvent={submit} />
      {(state === 'loading' || isSubmitting) && <LoadingOverlay />}
    </View>
  );
}

const SubmissionManagerScene = (props: SceneProps['SUBMISSION_MANAGER']) => (
  <PublishContainer {...props} component={SubmissionManagerView} />
);
export default SubmissionManagerScene;

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.white},
  spacer: {height: NAV_BAR_HEIGHT},
  content: {paddingBottom: PAGE_PADDING_BOTTOM + 20},
  search: {marginHorizontal: 15, marginTop: 14},
  searchText: {fontSize: Sizes.font15, color: Colors.textB4},
});
