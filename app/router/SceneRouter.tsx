import {DefaultTheme, NavigationContainer, useIsFocused} from '@react-navigation/native';
import {createStackNavigator} from '@react-navigation/stack';
import {useContext, useEffect} from 'react';
import {onBackButton} from '@/app/platform/backButton';
import {useLazyModule} from '@/packages/common/useLazyModule';
import {cardStyle, transitionSpec} from './animationStyle';
import {InertWhenCovered} from './InertWhenCovered';
import {goBack} from './index';
import {navigation} from './navigation';
import {SceneHost, SceneTableContext} from './SceneHost';
import {overlayKeys, stackKeys, verticalKeys} from './sceneKeys';
import type {SceneTable} from './sceneTable';

const Lightbox = createStackNavigator<any>();
const Root = createStackNavigator<any>();

const theme = {...DefaultTheme, colors: {...DefaultTheme.colors, background: 'white'}};

// without `animation` browsers show none, and without `cardOverlayEnabled` iOS doesn't darken covered scenes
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

/** Loaded separately, because the home tabs aren't needed before the splash screen hides. */
export const loadHomeTabs = () => import('./HomeTabs');

function HomeTabs() {
  const {LoadFailed, Loading} = useContext(SceneTableContext);
  const {value: Tabs, retry} = useLazyModule(loadHomeTabs);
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
const UnderOverlays = () => <InertWhenCovered isCovered={!useIsFocused()}>{rootStack}</InertWhenCovered>;

/** Shows the scenes and, on top of them, the overlays. The scene under an overlay stays mounted and visible. */
export function SceneRouter({table}: {table: SceneTable}) {
  // registered after the listener of `NavigationContainer`, so `goBack` is called first; that listener would ignore the
  // rules of `installRules`
  useEffect(() => onBackButton(goBack), []);
  return (
    <SceneTableContext value={table}>
      <NavigationContainer ref={navigation} theme={theme} documentTitle={{enabled: false}}>
        <Lightbox.Navigator screenOptions={overlayOptions}>
          <Lightbox.Screen name="root" component={UnderOverlays} options={still} />
          {overlayKeys.map(key => (
            <Lightbox.Screen key={key} name={key} component={SceneHost} options={key === 'SHARE_VIEW' ? still : {}} />
          ))}
        </Lightbox.Navigator>
      </NavigationContainer>
    </SceneTableContext>
  );
}
