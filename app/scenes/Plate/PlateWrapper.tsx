import {useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {PlateDetailView} from '../Group/detail/PlateDetailView';
import {GroupPageContainer} from '../Group/GroupPageContainer';
import type {GroupSceneProps} from '../Group/groupPage';

interface PlateWrapperProps extends Pick<GroupSceneProps, 'from'> {
  groupId: string;
  /** Id of the plate's own account. */
  groupUserId?: string;
  hasBanner?: boolean;
  isTeacherPlate?: boolean;
  /** Returns the index of the initial list: 0 is "精华", 1 "最新". */
  getDefaultIndex?: () => number;
}

/** A plate as a tab of the find page. */
export function PlateWrapper({getDefaultIndex, ...plate}: PlateWrapperProps) {
  const [defaultDataIndex] = useState(() => getDefaultIndex?.());
  return (
    <View style={styles.page}>
      <GroupPageContainer
        {...plate}
        defaultDataIndex={defaultDataIndex}
        groupType="plate"
        component={PlateDetailView}
      />
    </View>
  );
}

const styles = StyleSheet.create({page: {flex: 1}});
