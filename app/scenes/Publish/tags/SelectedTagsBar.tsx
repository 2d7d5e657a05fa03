import {StyleSheet, Text, View} from 'react-native';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {blockPresses} from '@/app/router/PressGuard';
import type {Tag} from './tagTypes';

interface SelectedTagsBarProps {
  selectTags: Tag[];
  toggleSelectTag: (type: string, tag: Tag) => void;
}

/** The chosen groups; a tap removes one. Plates were chosen on an earlier page and aren't shown. */
export function SelectedTagsBar({selectTags, toggleSelectTag}: SelectedTagsBarProps) {
  const shown = selectTags.filter(({type}) => type !== 'plate');
  return (
    <View style={styles.bar}>
      {!shown.length && <Text style={styles.hint}>选择相应标签，让更多小伙伴看到你的文章~</Text>}
      {shown.map(tag => (
        <TouchButton
          key={tag.objectId}
          changeOpacity
          onPress={() => {
            // the next tag moves under the finger, and a double tap would remove it too
            blockPresses();
            toggleSelectTag(tag.type ?? '', tag);
          }}
          accessibilityLabel={`取消 ${tag.name}`}
          buttonStyle={styles.place}
          style={styles.chip}
        >
          <Text numberOfLines={1} style={styles.name}>
            {tag.name}
          </Text>
          <Text style={styles.cross}>×</Text>
        </TouchButton>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {flexDirection: 'row', flexWrap: 'wrap', gap: 8, paddingHorizontal: 15, paddingVertical: 12},
  hint: {fontSize: Sizes.font13, lineHeight: 32, color: Colors.text75},
  place: {maxWidth: '100%'},
  chip: {
    minHeight: 32,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 12,
    borderRadius: 16,
    backgroundColor: Colors.blueF4,
  },
  name: {flexShrink: 1, fontSize: Sizes.font13, color: Colors.mainColor},
  cross: {fontSize: Sizes.font15, color: Colors.blueC7},
});
