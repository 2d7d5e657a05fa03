import {View} from 'react-native';
import {FindNewReleaseTab} from '@/app/scenes/Find/FindNewReleaseTab';
import type {GallerySection} from './Gallery';

/** Parts of the discovery pages that no page shows at present. */
export const discoveryExamples: GallerySection = {
  name: 'discovery',
  exhibits: {
    'latest articles': () => (
      <View style={{height: 560}}>
        <FindNewReleaseTab tabIndex={0} activeTab={0} />
      </View>
    ),
  },
};
