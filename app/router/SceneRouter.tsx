import {createBottomTabNavigator} from '@react-navigation/bottom-tabs';
import {DefaultTheme, NavigationContainer} from '@react-navigation/native';
import {createStackNavigator} from '@react-navigation/stack';
import {useContext, useEffect} from 'react';
import {onBackButton} from '@/app/platform/backButton';
import {useLoaded} from '@/packages/common/useLoaded';
import {cardStyle} from './animationStyle';
import {pop} from './index';
import {navigation} from './navigation';
import {SceneHost, TableContext} from './SceneHost';
import {overlayKeys, stackKeys, tabKeys, verticalKeys} from './sceneKeys';
import type {SceneTable} from './sceneTable';

const Lightbox = createStackNavigator<any>();
const Root = createStackNavigator<any>();
const Tabs = createBottomTabNavigator<any>();

const theme = {...DefaultTheme, colors: {...DefaultTheme.colors, background: 'white'}};

const rootOptions = {headerShown: false, gestureEnabled: false, cardStyle: {flex: 1, backgroundColor: 'white'}};
const sideways = {cardStyleInterpolator: cardStyle('horizontal')};
const upwards = {cardStyleInterpolator: cardStyle('vertical')};
const overlayOptions = {
  headerShown: false,
  gestureEnabled: false,
  presentation: 'transparentModal',
  cardStyle: {backgroundColor: 'transparent'},
} as const;
const still = {animation: 'none'} as const;

function HomeTabs() {
  const {TabBar, LoadFailed} = useContext(TableContext);
  const {value: Bar, retry} = useLoaded(TabBar);
  if (retry) return <LoadFailed reload={retry} />;
  return (
    <Tabs.Navigator screenOptions={{headerShown: false}} tabBar={props => Bar && <Bar.default {...props} />}>
      {tabKeys.map(key => (
        <Tabs.Screen key={key} name={key} component={SceneHost} />
      ))}
    </Tabs.Navigator>
  );
}

function RootStack() {
  return (
    <Root.Navigator initialRouteName="LAUNCH_VIEW" screenOptions={rootOptions}>
      {stackKeys.map(key => (
        <Root.Screen
          key={key}
          name={key}
          component={key === 'HOME_TABS' ? HomeTabs : SceneHost}
          options={verticalKeys.includes(key) ? upwards : sideways}
        />
      ))}
    </Root.Navigator>
  );
}

/** The scenes, and over them the overlays; under an overlay the scene stays visible and alive. */
export function SceneRouter({table}: {table: SceneTable}) {
  // set before the container's own listener, which would go back past our rules
  useEffect(() => onBackButton(() => pop()), []);
  return (
    <TableContext value={table}>
      <NavigationContainer ref={navigation} theme={theme} documentTitle={{enabled: false}}>
        <Lightbox.Navigator screenOptions={overlayOptions}>
          <Lightbox.Screen name="root" component={RootStack} />
          {overlayKeys.map(key => (
            <Lightbox.Screen key={key} name={key} component={SceneHost} options={key === 'SHARE_VIEW' ? still : {}} />
          ))}
        </Lightbox.Navigator>
      </NavigationContainer>
    </TableContext>
  );
}
