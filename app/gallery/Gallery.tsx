import {type ReactNode, useEffect, useState} from 'react';
import {ScrollView, StyleSheet, Text, View} from 'react-native';
import {Provider} from 'react-redux';
import {AppFrame} from '@/app/components/AppFrame';
import '@/app/cells';
import {OverlayHost} from '@/app/components/overlays/OverlayHost';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {LEAN} from '@/app/environment';
import {hideSplash} from '@/app/platform/splash';
import {SceneRouter} from '@/app/router/SceneRouter';
import {scene} from '@/app/router/sceneTable';
import {scenes} from '@/app/routes';
import {setStore} from '@/app/services/currentStore';
import {createAppStore} from '@/app/store/createAppStore';
import {httpTransport} from '@/packages/common/cloud/httpTransport';
import {initLibrary} from '@/packages/common/cloud/library';
import './measures';
import {gallerySections} from './gallerySections';

/** A group of widgets, each shown in every state that it has. */
export interface GallerySection {
  name: string;
  exhibits: Record<string, () => ReactNode>;
}

const store = createAppStore();
setStore(store);
initLibrary(LEAN, httpTransport);

/** Shows the widgets in place of the first scene, so that they can open the app's real scenes. */
const table = {...scenes, scenes: [scene('LAUNCH_VIEW', async () => ({default: GallerySections})), ...scenes.scenes]};

export const Gallery = () => (
  <Provider store={store as any}>
    <AppFrame>
      <SceneRouter table={table} />
      <OverlayHost />
    </AppFrame>
  </Provider>
);

/** Shows every widget; `?gallery=name` in the address shows only one group. */
function GallerySections() {
  const [chosen, choose] = useState(() => new URLSearchParams(globalThis.location?.search).get('gallery') ?? '');
  useEffect(() => void hideSplash(), []);
  const shown = gallerySections.filter(({name}) => !chosen || name === chosen);
  return (
    <ScrollView style={styles.page} testID="gallery" keyboardShouldPersistTaps="handled">
      <View style={styles.names}>
        {['', ...gallerySections.map(({name}) => name)].map(name => (
          <TouchButton key={name} onPress={() => choose(name)} style={styles.name}>
            <Text style={{color: name === chosen ? Colors.mainColor : Colors.text96}}>{name || 'all'}</Text>
          </TouchButton>
        ))}
      </View>
      {shown.map(section => (
        <GallerySectionView key={section.name} section={section} />
      ))}
    </ScrollView>
  );
}

const GallerySectionView = ({section}: {section: GallerySection}) => (
  <View>
    <Text style={styles.section}>{section.name}</Text>
    {Object.entries(section.exhibits).map(([name, Exhibit]) => (
      <View key={name} style={styles.exhibit} testID={`${section.name}: ${name}`}>
        <Text style={styles.label}>{name}</Text>
        <Exhibit />
      </View>
    ))}
  </View>
);

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  names: {flexDirection: 'row', flexWrap: 'wrap', padding: 8},
  name: {padding: 8},
  section: {fontSize: Sizes.font20, fontWeight: 'bold', color: Colors.mainTextColor, margin: 16},
  exhibit: {marginBottom: 20},
  label: {fontSize: Sizes.font12, color: Colors.text96, marginHorizontal: 16, marginBottom: 6},
});
