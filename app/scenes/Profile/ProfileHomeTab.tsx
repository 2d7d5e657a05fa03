import type {Ref} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {TouchButton} from '@/app/components/TouchButton';
import {TabView} from '@/app/components/tabs/TabView';
import {useHandle} from '@/app/components/useHandle';
import {Colors, Sizes} from '@/app/constants/Theme';
import {type ProfileLists, renderListView} from './profileLists';
import type {ProfileProps} from './profileProps';
import {contentTabs} from './profileTabs';
import {TabContent} from './TabContent';

export interface ProfileHomeTabHandle {
  /** The type of the visible list. */
  readonly shownType: string;
}

interface ProfileHomeTabProps {
  page: ProfileProps;
  lists: ProfileLists;
  activeTab: number;
  onChange: (index: number) => void;
  ref?: Ref<ProfileHomeTabHandle>;
}

/** The first tab of a teacher's profile, which contains the lists that are tabs on other profiles. */
export function ProfileHomeTab({page, lists, activeTab, onChange, ref}: ProfileHomeTabProps) {
  useHandle(ref, {
    get shownType() {
      return contentTabs[activeTab].type;
    },
  });
  return (
    <TabView
      tabType="person"
      defaultPage={activeTab}
      activeTab={activeTab}
      onTabClicked={(_tab, index) => onChange(index)}
      renderTabBar={() => <Pills activeTab={activeTab} onPress={onChange} />}
    >
      {contentTabs.map(tab => (
        <TabContent key={tab.type} tabLabel={tab.text} listType={tab.type}>
          {renderListView(page, lists, tab)}
        </TabContent>
      ))}
    </TabView>
  );
}

interface PillsProps {
  activeTab: number;
  onPress: (index: number) => void;
}

export const Pills = ({activeTab, onPress}: PillsProps) => (
  <View style={styles.row} accessibilityRole="tablist">
    {contentTabs.map(({text, type}, index) => {
      const isActive = index === activeTab;
      return (
        <TouchButton
          key={type}
          changeOpacity
          accessibilityRole="tab"
          aria-selected={isActive}
          hitSlop={9}
          onPress={() => onPress(index)}
          style={[styles.pill, isActive && styles.active]}
        >
          <Text style={[styles.text, isActive && styles.activeText]}>{text}</Text>
        </TouchButton>
      );
    })}
  </View>
);

const styles = StyleSheet.create({
  row: {
    height: 58,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-evenly',
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderColor: Colors.BrColor,
    backgroundColor: Colors.white,
  },
  pill: {
    width: 60,
    height: 26,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 13,
    borderColor: Colors.mainColor,
  },
  active: {backgroundColor: Colors.mainColor},
  text: {fontSize: Sizes.font14, color: Colors.mainColor},
  activeText: {color: Colors.white},
});
