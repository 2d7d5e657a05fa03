import {useRef} from 'react';
import {StyleSheet, View} from 'react-native';
import {RefreshListView, type RefreshListViewHandle} from '@/app/components/lists/RefreshListView';
import {Colors} from '@/app/constants/Theme';
import {TagItem} from './TagItem';
import type {Tag, TagRowProps} from './tagTypes';

interface TagResultListProps extends TagRowProps {
  type: string;
  data: Tag[];
  keyword?: string;
  hasMore: boolean;
  /** Resolves when the next page has loaded or failed, or when a new search has replaced the request. */
  loadMoreDatas: () => Promise<unknown>;
}

/** The search results of one kind. */
export function TagResultList({data, hasMore, loadMoreDatas, ...row}: TagResultListProps) {
  const list = useRef<RefreshListViewHandle>(null);
  return (
    <RefreshListView
      ref={list}
      data={data}
      extraData={row}
      keyExtractor={({objectId}, index) => `${objectId}_${index}`}
      renderItem={({item, index}) => (
        <View style={styles.row}>
          <TagItem {...row} data={item} index={index} />
        </View>
      )}
      hasMoreDatas={hasMore}
      loadMoreDatas={() => loadMoreDatas().then(() => list.current?.onLoadingMoreDone())}
      disableRefreshControl
      hideSeperator
      keyboardShouldPersistTaps="handled"
      footerStyle={styles.footer}
      style={styles.list}
    />
  );
}

const styles = StyleSheet.create({
  list: {flex: 1, backgroundColor: Colors.white},
  row: {paddingHorizontal: 15, paddingTop: 8},
  footer: {backgroundColor: Colors.white},
});
