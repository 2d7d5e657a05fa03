import {useState} from 'react';
import {ScrollView, StyleSheet, Text, View} from 'react-native';
import {NavBar} from '@/app/components/NavBar';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {showToast} from '@/app/components/overlays/Toast';
import {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import type {ColumnPlate} from '@/packages/common/contract/app';
import {type TagChoice, togglePlate, toggleTopic, topicsOf} from './columnTags';

interface ColumnTagPageProps extends Partial<TagChoice> {
  /** The plates to choose from, each with its tags. */
  tags: readonly ColumnPlate[];
  onDone: (choice: TagChoice) => void;
  isSaving?: boolean;
}

/** The tag page of new columns (`ColumnTagChooser`) and of existing ones (`ColumnTagManager`). */
export function ColumnTagPage({tags, selectedPlateId = '', selectedTags = [], onDone, isSaving}: ColumnTagPageProps) {
  const [choice, setChoice] = useState<TagChoice>({selectedPlateId, selectedTags});
  const {topics, most} = topicsOf(tags, choice);
  const press = (topic: string) => {
    const next = toggleTopic(choice, topic, most);
    if (next) setChoice(next);
    else showToast({text: '够多啦，不可以再选了！'});
  };
  return (
    <View style={styles.page}>
      <ScrollView contentContainerStyle={styles.content}>
        <Text style={styles.hint}>选择标签可关联到版块 再次点击可取消标签</Text>
        <Section title="选择版块">
          {tags.map(plate => (
            <Choice
              key={plate.plateId}
              text={plate.plateName}
              isChosen={plate.plateId === choice.selectedPlateId}
              onPress={() => setChoice(togglePlate(choice, plate))}
            />
          ))}
        </Section>
        {topics.length > 0 && (
          <Section title="选择题材">
            {topics.map(topic => (
              <Choice
                key={topic}
                text={topic}
                isChosen={choice.selectedTags.includes(topic)}
                onPress={() => press(topic)}
              />
            ))}
          </Section>
        )}
      </ScrollView>
      <NavBar title="标签管理" showLeftImage showRightText rightText="完成" rightClickEvent={() => onDone(choice)} />
      {isSaving && <LoadingOverlay />}
    </View>
  );
}

const Section = ({title, children}: {title: string; children: React.ReactNode}) => (
  <View>
    <Text style={styles.title}>{title}</Text>
    <View style={styles.choices}>{children}</View>
  </View>
);

interface ChoiceProps {
  text: string;
  isChosen: boolean;
  onPress: () => void;
}

const Choice = ({text, isChosen, onPress}: ChoiceProps) => (
  <TouchButton
    changeOpacity
    onPress={onPress}
    aria-selected={isChosen}
    buttonStyle={styles.cell}
    style={[styles.choice, isChosen && styles.chosen]}
  >
    <Text numberOfLines={1} style={[styles.text, isChosen && styles.chosenText]}>
      {text}
    </Text>
  </TouchButton>
);

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.white},
  content: {gap: 26, paddingTop: NAV_BAR_HEIGHT + 20, paddingBottom: PAGE_PADDING_BOTTOM + 30},
  hint: {fontSize: Sizes.font12, textAlign: 'center', color: Colors.text96},
  title: {marginLeft: 15, fontSize: Sizes.font16, fontWeight: 'bold', color: Colors.mainTextColor},
  choices: {flexDirection: 'row', flexWrap: 'wrap', rowGap: 4, marginTop: 8},
  // the space around a button is part of its touch area
  cell: {width: '33.33%', height: 44, alignItems: 'center', justifyContent: 'center'},
  choice: {
    width: 96,
    height: 32,
    paddingHorizontal: 8,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 16,
    borderColor: Colors.greyD2,
    backgroundColor: Colors.white,
  },
  chosen: {borderColor: Colors.mainColor, backgroundColor: Colors.mainColor},
  text: {fontSize: Sizes.font14, color: Colors.text75},
  chosenText: {color: Colors.white},
});
