import {useRef, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {Colors} from '@/app/constants/Theme';
import type {SceneProps} from '@/app/router/sceneTable';
import {GroupListContainer} from '@/packages/content/containers/GroupListContainer';
import {SearchHeadView} from '../Group/contribute/SearchHeadView';
import {PlateRelatedGroupList} from './PlateRelatedGroupList';

/** Searches for columns that a plate can recommend. Before a search it lists the plate's own columns. */
export default function RecommendColumnSearch({groupId, userId}: SceneProps['SEARCH_REC_GROUP']) {
  const [searchKey, setSearchKey] = useState('');
  const typed = useRef('');
  return (
    <View style={styles.page}>
      <SearchHeadView
        placeholder="输入专栏名或标签"
        containerStyle={styles.head}
        callbackDate={text => {
          typed.current = text;
        }}
        onSubmitEditing={() => setSearchKey(typed.current.trim())}
      />
      <Divider />
      <GroupListContainer
        key={searchKey}
        component={PlateRelatedGroupList}
        dataType="plateRelatedGroups"
        searchKey={searchKey}
        groupId={groupId}
        userId={userId}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  head: {backgroundColor: Colors.navBarColorBlue},
});
