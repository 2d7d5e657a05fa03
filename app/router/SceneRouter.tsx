import {DefaultTheme, NavigationContainer, useIsFocused} from '@react-navigation/native';
import {createStackNavigator} from '@react-navigation/stack';
import {useContext, useEffect} from 'react';
import {onBackButton} from '@/app/platform/backButton';
import {useLoaded} from '@/packages/common/useLoaded';
import {cardStyle, transitionSpec} from './animationStyle';
import {goBack} from './index';
import {navigation} from './navigation';
import {Reachable} from './Reachable';
import {SceneHost, TableContext} from './SceneHost';
import {overlayKeys, stackKeys, verticalKeys} from './sceneKeys';
import type {SceneTable} from './sceneTable';

const Lightbox = createStackNavigator<any>();
const Root = createStackNavigator<any>();

const theme = {...DefaultTheme, colors: {...DefaultTheme.colors, background: 'white'}};

// without a word the browser shows no motion, and iOS no shade
const rootOptions = {
  headerShown: false,
  gestureEnabled: false,
  gestureDirection: 'horizontal',
  animation: 'default',
  transitionSpec,
  cardOverlayEnabled: true,
  cardStyle: {flex: 1, backgroundColor: 'white'},
} as const;
const sideways = {cardStyleInterpolator: cardStyle('horizontal')};
const upwards = {cardStyleInterpolator: cardStyle('vertical')};
const overlayOptions = {
  headerShown: false,
  gestureEnabled: false,
  gestureDirection: 'vertical',
  animation: 'default',
  presentation: 'transparentModal',
  cardStyle: {backgroundColor: 'transparent'},
} as const;
const still = {animation: 'none'} as const;

/** The home tabs' code isn't needed before the launch picture goes. */
export const loadHomeTabs = () => import('./HomeTabs');

function HomeTabs() {
  const {LoadFailed, Loading} = useContext(TableContext);
  const {value: Tabs, retry} = useLoaded(loadHomeTabs);
  if (retry) return <LoadFailed reload={retry} />;
  return Tabs ? <Tabs.HomeTabs /> : Loading && <Loading />;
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

const rootStack = <RootStack />;
const UnderOverlays = () => <Reachable isCovered={!useIsFocused()}>{rootStack}</Reachable>;

/** The scenes, and over them the overlays; under an overlay the scene stays visible and alive. */
export function SceneRouter({table}: {table: SceneTable}) {
  // asked before the container’s own listener, which would go back past our rules
  useEffect(() => onBackButton(goBack), []);
  return (
    <TableContext value={table}>
      <NavigationContainer ref={navigation} theme={theme} documentTitle={{enabled: false}}>
        <Lightbox.Navigator screenOptions={overlayOptions}>
          <Lightbox.Screen name="root" component={UnderOverlays} options={still} />
          {overlayKeys.map(key => (
            <Lightbox.Screen key={key} name={key} component={SceneHost} options={key === 'SHARE_VIEW' ? still : {}} />
          ))}
        </Lightbox.Navigator>
      </NavigationContainer>
    </TableContext>
  );
}
