import {useEffect, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {EmptyView, LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {Colors} from '@/app/constants/Theme';
import type {SceneProps} from '@/app/router';
import {Container, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import {fetchPlateGroupIdsByTags} from '@/packages/content/actions/groupLists';
import {GroupPageContainer} from '../Group/GroupPageContainer';
import {CampusHomeBody} from './home/CampusHomeBody';
import {NoSchoolBox} from './NoSchoolBox';

const lookup = {actions: {fetchPlateGroupIdsByTags}} satisfies ContainerSpec;

type CampusHomeProps = SceneProps['CAMPUS_HOME'];

const CampusHomeScene = (own: CampusHomeProps) => <Container spec={lookup} component={CampusHome} {...own} />;
export default CampusHomeScene;

/** A school's page with the user's classes and the newest articles; without `groupId` the school is found by name. */
function CampusHome({campusName, groupId, ...actions}: CampusHomeProps & ProvidedProps<typeof lookup>) {
  const [campusGroupId, setCampusGroupId] = useState(groupId);
  const [isLoading, setLoading] = useState(!groupId && Boolean(campusName));
  const [hasFailed, setFailed] = useState(false);

  async function find(name: string) {
    setLoading(true);
    const found = await outcome(actions.fetchPlateGroupIdsByTags, {plateType: 'campus', tagList: [name]});
    if (found.ok && found.value?.[0]) setCampusGroupId(found.value[0]);
    setFailed(!found.ok);
    setLoading(false);
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once, when the page opens
  useEffect(() => {
    if (!groupId && campusName) find(campusName);
  }, []);

  function content() {
    if (isLoading) return <LoadingView />;
    if (campusGroupId) {
      return <GroupPageContainer groupType="campus" groupId={campusGroupId} component={CampusHomeBody} />;
    }
    if (campusName && hasFailed) return <LoadFailedView reload={() => find(campusName)} containerStyle={styles.rest} />;
    // no school has this name
    if (campusName) return <EmptyView containerStyle={styles.rest} />;
    return <NoSchoolBox text="快去完善学校资料 老师同学都等着你呢" />;
  }
  return (
    <View style={styles.page}>
      <View style={styles.spacer} />
      {content()}
      <NavBar title="校园" showLeftImage containerStyle={styles.bar} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  spacer: {height: NAV_BAR_HEIGHT},
  rest: {flexGrow: 1},
  bar: {backgroundColor: '#88c96c'},
});
