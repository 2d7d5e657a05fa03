import {useState} from 'react';
import {ScrollView, StyleSheet, View} from 'react-native';
import {LoadFailedView} from '@/app/components/lists/EmptyView';
import {NoDataView} from '@/app/components/lists/NoDataView';
import {NavBar} from '@/app/components/NavBar';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {TagTabsConfig} from '@/app/constants/AppConfigTables';
import {Colors} from '@/app/constants/Theme';
import {popIfShowing, useScene} from '@/app/router';
import type {SceneProps} from '@/app/router/sceneTable';
import {PublishContainer, type PublishProvidedProps} from '@/packages/content/containers/PublishContainer';
import {TagResultList} from './TagResultList';
import {TagSearchBar} from './TagSearchBar';
import {TagSection} from './TagSection';
import {TagTabBar} from './TagTabBar';
import {keyOfRow, type Tag} from './tagTypes';
import {useTagSearch} from './useTagSearch';

type Props = SceneProps['SEARCH_TAG'] & Pick<PublishProvidedProps, 'activeUserId'>;

/** Searches by name for groups that can show the article. The chosen group is passed back to the previous page. */
function SearchTagView({selectTags, feedId, activeUserId}: Props) {
  const {id} = useScene();
  const [openTagItem, setOpenTagItem] = useState('');
  const search = useTagSearch({feedId, activeUserId});
  const {activeTab, found} = search;

  const changeTab = (tab: number) => {
    setOpenTagItem('');
    search.changeTab(tab);
  };
  const row = {
    keyword: found.keyword,
    selectTags,
    openTagItem,
    toggleSelectTag: (type: string, tag: Tag) =>
      popIfShowing(id, {refresh: {searchTag: {type, data: {...tag, from: 'search'}}}}),
    toggleOpenTag: (type: string, index: number, isOpen: boolean) =>
      setOpenTagItem(isOpen ? keyOfRow(type, index) : ''),
  };

  const {type} = TagTabsConfig[activeTab];
  const isEmpty = !found.sections.length && !found.tags.length;
  return (
    <View style={styles.page}>
      <View style={styles.spacer} />
      <TagSearchBar changeKeyword={search.changeKeyword} onSubmitEditing={search.search} />
      <TagTabBar tabs={TagTabsConfig} activeTab={activeTab} changeTab={changeTab} />
      {isEmpty && !search.isLoading && found.state === 'searched' && (
        <NoDataView emptyText="抱歉，未找到相关内容" containerStyle={styles.empty} />
      )}
      {isEmpty && !search.isLoading && found.state === 'failed' && <LoadFailedView reload={search.search} />}
      {found.sections.length > 0 && (
        <ScrollView keyboardShouldPersistTaps="handled">
          {found.sections.map(section => (
            <TagSection
              key={section.type}
              {...row}
              data={section}
              showMore
              moreEvent={() => changeTab(TagTabsConfig.findIndex(tab => tab.type === section.type))}
            />
          ))}
        </ScrollView>
      )}
      {found.tags.length > 0 && (
        <TagResultList
          key={type}
          {...row}
          type={type}
          data={found.tags}
          hasMore={search.hasMore}
          loadMoreDatas={search.loadMore}
        />
      )}
      <NavBar title="选择标签" showLeftImage />
      {search.isLoading && <LoadingOverlay />}
    </View>
  );
}

const SearchTagScene = (props: SceneProps['SEARCH_TAG']) => <PublishContainer {...props} component={SearchTagView} />;
export default SearchTagScene;

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.white},
  spacer: {height: NAV_BAR_HEIGHT},
  empty: {paddingTop: 80},
});
