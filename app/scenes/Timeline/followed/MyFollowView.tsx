import {useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {type TabPageLabel, TabView} from '@/app/components/tabs/TabView';
import {Colors} from '@/app/constants/Theme';
import type {SceneProps} from '@/app/router/sceneTable';
import {ActiveUserContainer, type ActiveUserProvidedProps} from '@/packages/user/containers/ActiveUserContainer';
import {FollowUserList} from '../../Profile/FollowListView';
import {FollowedGroupTabs} from './FollowedGroupTabs';

type FollowProps = SceneProps['MY_TIME_LINE'];

/** The users and the columns that somebody follows. */
const MyFollowScene = (props: FollowProps) => <ActiveUserContainer component={MyFollowView} {...props} />;
export default MyFollowScene;

const FROM = {source: 'userDetail', subSource: 'followee', objectId: ''};

function MyFollowView({title, userId, activeUserId}: FollowProps & ActiveUserProvidedProps) {
  const [tabIndex, setTabIndex] = useState(0);
  return (
    <View style={styles.page}>
      <TabView
        tabType="person"
        prerenderSiblingsNum={1}
        tabContainer={styles.tabs}
        underLine={styles.line}
        onTabClicked={(_, index) => setTabIndex(index)}
      >
        <Pane tabLabel="用户">
          <FollowUserList focusType="myFollowees" userId={userId} from={FROM} />
        </Pane>
        <Pane tabLabel="专栏">
          <FollowedGroupTabs userId={userId} activeUserId={activeUserId} isShown={tabIndex === 1} />
        </Pane>
      </TabView>
      <NavBar title={title} showLeftImage />
    </View>
  );
}

const Pane = ({children}: TabPageLabel & {children: React.ReactNode}) => <View style={styles.pane}>{children}</View>;

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.white},
  tabs: {justifyContent: 'center', gap: 60},
  line: {width: 30},
  pane: {flex: 1},
});
