import {StyleSheet, Text, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import type {BankCategoryTags} from '@/packages/common/contract/feedLists';
import {ChoiceStrip} from './ChoiceStrip';

/** Includes the margin above the row and the line below it. */
export const CATEGORY_TABS_HEIGHT = 50 + StyleSheet.hairlineWidth;

interface CategoryTabsProps {
  categories: BankCategoryTags[];
  current: number;
  switchCategory: (index: number) => void;
}

export const CategoryTabs = ({categories, current, switchCategory}: CategoryTabsProps) => (
  <View>
    <ChoiceStrip
      choices={categories}
      chosen={current}
      style={styles.row}
      contentContainerStyle={styles.content}
      renderChoice={({name}, index, isChosen) => (
        <TouchButton changeOpacity aria-selected={isChosen} onPress={() => switchCategory(index)} style={styles.button}>
          <Text style={[styles.name, isChosen && styles.chosen]}>{name}</Text>
        </TouchButton>
      )}
    />
    <Divider />
  </View>
);

const styles = StyleSheet.create({
  row: {height: 42, marginTop: 8},
  content: {gap: 28, paddingHorizontal: 25},
  button: {height: 42, justifyContent: 'center'},
  name: {fontSize: Sizes.font15, color: Colors.mainTextColor},
  chosen: {fontSize: Sizes.font16, color: Colors.mainColor},
});
