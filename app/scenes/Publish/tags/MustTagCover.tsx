import {Pressable, ScrollView, StyleSheet, Text, View} from 'react-native';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {useBlockPresses} from '@/app/router/PressGuard';
import {isRequired, labelOf, labelOfEntry, type MustTagEntry, maximumOf, type Options, type Slot} from './mustTags';

interface MustTagCoverProps {
  title: string;
  options: Options;
  /** What the author has already chosen in this step. */
  slot?: Slot;
  chooseEntry: (entry: MustTagEntry) => void;
  toggleName: (groupIndex: number, name: string) => void;
  closeMustTagCover: () => void;
}

/** An overlay with the options for one step of the required tags. */
export function MustTagCover({title, options, slot, ...actions}: MustTagCoverProps) {
  // each step shows other options at the same position
  useBlockPresses(title);
  return (
    <View style={styles.cover} accessibilityViewIsModal>
      <Pressable accessibilityLabel="关闭" onPress={actions.closeMustTagCover} style={StyleSheet.absoluteFill} />
      <View style={styles.panel}>
        <Text style={styles.title}>选择{title}</Text>
        <ScrollView contentContainerStyle={styles.content}>
          <View style={styles.options}>
            {options.entries.map((entry, index) => (
              <Option
                key={index}
                width="50%"
                text={labelOfEntry(entry)}
                isChosen={Boolean(slot) && labelOf(slot!) === labelOfEntry(entry)}
                onPress={() => actions.chooseEntry(entry)}
              />
            ))}
          </View>
          {options.groups.map((group, index) => (
            <View key={index} style={styles.group}>
              <Text style={styles.groupTitle}>
                {group.subTagTitle}
                {isRequired(group) && <Text style={styles.required}> ✽</Text>}
                <Text style={styles.most}> (最多{maximumOf(group)}个)</Text>
              </Text>
              <View style={styles.options}>
                {group.datas.map(name => (
                  <Option
                    key={name}
                    width="33.33%"
                    text={name}
                    isChosen={group.selectDatas.includes(name)}
                    onPress={() => actions.toggleName(index, name)}
                  />
                ))}
              </View>
            </View>
          ))}
        </ScrollView>
      </View>
    </View>
  );
}

interface OptionProps {
  width: '50%' | '33.33%';
  text: string;
  isChosen: boolean;
  onPress: () => void;
}

const Option = ({width, text, isChosen, onPress}: OptionProps) => (
  <TouchButton
    changeOpacity
    onPress={onPress}
    aria-selected={isChosen}
    buttonStyle={[styles.place, {width}]}
    style={[styles.option, isChosen && styles.chosen]}
  >
    <Text numberOfLines={2} style={[styles.text, isChosen && styles.chosenText]}>
      {text}
    </Text>
  </TouchButton>
);

const styles = StyleSheet.create({
  cover: {
    ...StyleSheet.absoluteFill,
    zIndex: 1550,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.alphaBlack05,
  },
  panel: {width: '86%', maxHeight: '72%', borderRadius: 10, backgroundColor: Colors.white},
  title: {
    paddingTop: 18,
    paddingBottom: 10,
    textAlign: 'center',
    fontSize: Sizes.font16,
    fontWeight: 'bold',
    color: Colors.mainTextColor,
  },
  content: {paddingHorizontal: 10, paddingBottom: 18},
  options: {flexDirection: 'row', flexWrap: 'wrap'},
  group: {marginTop: 8},
  groupTitle: {padding: 6, fontSize: Sizes.font14, color: Colors.mainTextColor},
  required: {color: Colors.red5b},
  most: {fontSize: Sizes.font12, color: Colors.text96},
  place: {padding: 5},
  option: {
    minHeight: 38,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 6,
    paddingVertical: 4,
    borderWidth: 1,
    borderRadius: 6,
    borderColor: Colors.trans,
    backgroundColor: Colors.bgColorF4,
  },
  chosen: {borderColor: Colors.mainColor, backgroundColor: Colors.blueF5},
  text: {fontSize: Sizes.font14, textAlign: 'center', color: Colors.mainTextColor},
  chosenText: {color: Colors.mainColor},
});
