import {createBottomTabNavigator} from '@react-navigation/bottom-tabs';
import {useContext} from 'react';
import {isBrowser} from '@/app/platform/os';
import {useLoaded} from '@/packages/common/useLoaded';
import {SceneGuard} from './SceneGuard';
import {SceneHost, TableContext} from './SceneHost';
import {tabKeys} from './sceneKeys';

const Tabs = createBottomTabNavigator<any>();

function BarFailed({reload}: {reload: () => void}) {
  const {LoadFailed} = useContext(TableContext);
  return <LoadFailed isBar reload={reload} />;
}

// phones take the other tabs away; a browser only lays them under the one that shows, where keys would still find them
const outOfReach = isBrowser && ({visibility: 'hidden'} as object);
const tabOptions = ({navigation}: {navigation: {isFocused(): boolean}}) => ({
  headerShown: false,
  sceneStyle: !navigation.isFocused() && outOfReach,
});

export function HomeTabs() {
  const {TabBar, LoadFailed} = useContext(TableContext);
  const {value: Bar, retry} = useLoaded(TabBar);
  if (retry) return <LoadFailed reload={retry} />;
  return (
    <Tabs.Navigator
      screenOptions={tabOptions}
      tabBar={props => <SceneGuard LoadFailed={BarFailed}>{Bar && <Bar.default {...props} />}</SceneGuard>}
    >
      {tabKeys.map(key => (
        <Tabs.Screen key={key} name={key} component={SceneHost} />
      ))}
    </Tabs.Navigator>
  );
}
