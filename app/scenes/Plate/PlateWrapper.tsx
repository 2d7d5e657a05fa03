import {useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {GroupContainer} from '@/packages/content/containers/GroupContainer';
import {PlateDetailView} from '../Group/detail/PlateDetailView';
import {type GroupSceneProps, injectedActions, injectedProps} from '../Group/groupPage';

interface PlateWrapperProps extends Pick<GroupSceneProps, 'from'> {
  groupId: string;
  /** Owns what the plate received. */
  groupUserId?: string;
  hasBanner?: boolean;
  isTeacherPlate?: boolean;
  /** Which of its lists the page opens on: 0 is "精华", 1 "最新". */
  getDefaultIndex?: () => number;
}

/** A plate as a tab of the find page. */
export function PlateWrapper({getDefaultIndex, ...plate}: PlateWrapperProps) {
  const [defaultDataIndex] = useState(() => getDefaultIndex?.());
  return (
    <View style={styles.page}>
      <GroupContainer
        {...plate}
        defaultDataIndex={defaultDataIndex}
        injectedProps={injectedProps}
        injectedActions={injectedActions}
        key={plate.groupId}
        component={PlateDetailView}
        groupType="plate"
        getMembDetailInfo
      />
    </View>
  );
}

const styles = StyleSheet.create({page: {flex: 1}});
