import {StyleSheet, View} from 'react-native';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {Colors} from '@/app/constants/Theme';
import {PlateDetailView} from '../Group/detail/PlateDetailView';
import {GroupPageContainer} from '../Group/GroupPageContainer';
import type {GroupPageProps, GroupSceneProps} from '../Group/groupPage';

/** The page of a plate that has no tab on the find page. */
const PlateHomeWrapper = (props: GroupSceneProps) => (
  <GroupPageContainer {...props} groupType="plate" component={PlateHomePage} />
);
export default PlateHomeWrapper;

const PlateHomePage = (props: GroupPageProps) => (
  <View style={styles.page}>
    <PlateDetailView {...props} />
    <NavBar title={props.site.name} showLeftImage />
  </View>
);

const styles = StyleSheet.create({page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.white}});
