import {StyleSheet, Text, View} from 'react-native';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {isEmptySlot, labelOf, type MustTagChoices} from './mustTags';

interface MustTagGridProps extends MustTagChoices {
  openMustTagCover: (index: number) => void;
}

export const MustTagGrid = ({selectTags, selectTagTitles, openMustTagCover}: MustTagGridProps) => (
  <View style={styles.grid}>
    {selectTags.map((slot, index) => {
      const title = selectTagTitles[index] ?? '';
      return (
        <View key={index} style={styles.cell}>
          <Text numberOfLines={1} style={styles.title}>
            {title}
          </Text>
          <TouchButton
            changeOpacity
            onPress={() => openMustTagCover(index)}
            accessibilityLabel={`${title} ${labelOf(slot)}`}
            style={[styles.button, !isEmptySlot(slot) && styles.chosen]}
          >
            <Text numberOfLines={1} style={[styles.text, !isEmptySlot(slot) && styles.chosenText]}>
              {labelOf(slot)}
            </Text>
          </TouchButton>
        </View>
      );
    })}
  </View>
);

const styles = StyleSheet.create({
  grid: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    rowGap: 14,
    paddingHorizontal: 9,
    paddingVertical: 16,
    backgroundColor: Colors.white,
  },
  cell: {width: '33.33%', gap: 8, paddingHorizontal: 6},
  title: {fontSize: Sizes.font13, color: Colors.text75, textAlign: 'center'},
  button: {
    minHeight: 36,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 8,
    borderWidth: 1,
    borderRadius: 18,
    borderColor: Colors.greyE4,
  },
  text: {fontSize: Sizes.font14, color: Colors.text96},
  chosen: {borderColor: Colors.blueCA, backgroundColor: Colors.blueF5},
  chosenText: {color: Colors.mainColor},
});
