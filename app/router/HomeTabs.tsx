import {createBottomTabNavigator} from '@react-navigation/bottom-tabs';
import {useContext} from 'react';
import {isBrowser} from '@/app/platform/os';
import {useLazyModule} from '@/packages/common/useLazyModule';
import {SceneErrorBoundary} from './SceneErrorBoundary';
import {SceneHost, SceneTableContext} from './SceneHost';
import {tabKeys} from './sceneKeys';

const Tabs = createBottomTabNavigator<any>();

function BarFailed({reload}: {reload: () => void}) {
  const {LoadFailed} = useContext(SceneTableContext);
  return <LoadFailed isBar reload={reload} />;
}

// phones detach the hidden tabs, but in a browser they lie under the visible one, where the keyboard could still reach
// them
const outOfReach = isBrowser && ({visibility: 'hidden'} as object);
const tabOptions = ({navigation}: {navigation: {isFocused(): boolean}}) => ({
  headerShown: false,
  sceneStyle: !navigation.isFocused() && outOfReach,
});

export function HomeTabs() {
  const {TabBar, LoadFailed} = useContext(SceneTableContext);
  const {value: Bar, retry} = useLazyModule(TabBar);
  if (retry) return <LoadFailed reload={retry} />;
  return (
    <Tabs.Navigator
      screenOptions={tabOptions}
      tabBar={props => (
        <SceneErrorBoundary LoadFailed={BarFailed}>{Bar && <Bar.default {...props} />}</SceneErrorBoundary>
      )}
    >
      {tabKeys.map(key => (
        <Tabs.Screen key={key} name={key} component={SceneHost} />
      ))}
    </Tabs.Navigator>
  );
}
