import {Text, View} from 'react-native';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors} from '@/app/constants/Theme';
import {cellExamples} from './cells';
import {discoveryExamples} from './discovery';
import {editorExamples} from './editor';
import type {GallerySection} from './Gallery';
import {groupBlockExamples} from './groupBlocks';
import {listExamples} from './lists';
import {overlayExamples} from './overlays';
import {richTextExamples} from './richText';
import {stripExamples} from './strips';
import {widgetExamples} from './widgets';

const box = {
  backgroundColor: Colors.mainColor,
  padding: 12,
  borderRadius: 22,
  alignItems: 'center',
  marginHorizontal: 16,
} as const;
const label = {color: Colors.white, fontSize: 16};

const buttons: GallerySection = {
  name: 'buttons',
  exhibits: {
    resting: () => (
      <TouchButton changeOpacity onPress={() => undefined} style={box}>
        <Text style={label}>发布</Text>
      </TouchButton>
    ),
    'loading for a second after a press': () => (
      <TouchButton
        changeOpacity
        style={box}
        onPress={button => {
          button.handleLoading(true);
          setTimeout(() => button.handleLoading(false), 1000);
        }}
      >
        <Text style={label}>登录</Text>
      </TouchButton>
    ),
    disabled: () => (
      <View style={{opacity: 0.5}}>
        <TouchButton style={box}>
          <Text style={label}>登录</Text>
        </TouchButton>
      </View>
    ),
  },
};

export const gallerySections: GallerySection[] = [
  buttons,
  cellExamples,
  discoveryExamples,
  editorExamples,
  groupBlockExamples,
  listExamples,
  overlayExamples,
  richTextExamples,
  stripExamples,
  widgetExamples,
];
