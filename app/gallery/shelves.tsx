import {Text, View} from 'react-native';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors} from '@/app/constants/Theme';
import {cells} from './cells';
import {discovery} from './discovery';
import {editor} from './editor';
import type {Shelf} from './Gallery';
import {groupBlocks} from './groupBlocks';
import {lists} from './lists';
import {overlays} from './overlays';
import {richText} from './richText';
import {strips} from './strips';
import {widgets} from './widgets';

const box = {
  backgroundColor: Colors.mainColor,
  padding: 12,
  borderRadius: 22,
  alignItems: 'center',
  marginHorizontal: 16,
} as const;
const label = {color: Colors.white, fontSize: 16};

const buttons: Shelf = {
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

export const shelves: Shelf[] = [
  buttons,
  cells,
  discovery,
  editor,
  groupBlocks,
  lists,
  overlays,
  richText,
  strips,
  widgets,
];
