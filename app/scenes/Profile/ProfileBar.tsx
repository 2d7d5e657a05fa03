import {Image, type ImageSourcePropType, StyleSheet, View} from 'react-native';
import type {ScrollSection} from '@/app/components/HeadedPage';
import {NavBar} from '@/app/components/NavBar';
import {lowAndroid, NAV_BAR_HEIGHT, NAV_BAR_PADDING_TOP, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {TabBar} from '@/app/components/tabs/TabBar';
import {Colors} from '@/app/constants/Theme';
import {Back, DetailsMoreBlack, MoreWhite} from '@/app/img';
import {pop} from '@/app/router';
import {Pills} from './ProfileHomeTab';
import type {ProfileTab} from './profileTabs';

interface ProfileBarProps {
  place: ScrollSection;
  title?: string;
  /** Hides the back button and the menu button. */
  isBare?: boolean;
  tabs: ProfileTab[];
  activeTab: number;
  onTab: (tab: ProfileTab) => void;
  /** Index of the visible list inside the first tab of a teacher's profile. Undefined on all other tabs. */
  subTab?: number;
  onSubTab: (index: number) => void;
  onMenu: () => void;
}

/** The top bar of a profile. While the user scrolls down, it shows two buttons, then the name, then also the tabs. */
export function ProfileBar({place, title, isBare, tabs, activeTab, onTab, subTab, onSubTab, onMenu}: ProfileBarProps) {
  if (place === 'head') {
    return isBare ? null : (
      <View style={styles.buttons}>
        <RoundButton label="返回" image={Back} onPress={() => pop()} />
        <RoundButton label="更多" image={MoreWhite} onPress={onMenu} />
      </View>
    );
  }
  return (
    <View>
      <NavBar
        title={title}
        showLeftImage={!isBare}
        showRightImage={!isBare}
        rightImage={DetailsMoreBlack}
        rightLabel="更多"
        rightClickEvent={onMenu}
        isHideShadow={place === 'tabs'}
        disabledAutoChangeStatusBar
      />
      {place === 'tabs' && (
        <View style={styles.tabs}>
          <TabBar
            tabs={tabs}
            activeTab={activeTab}
            onTabClicked={(_tab, index) => onTab(tabs[index])}
            underLine={styles.line}
          />
          {subTab !== undefined && <Pills activeTab={subTab} onPress={onSubTab} />}
        </View>
      )}
    </View>
  );
}

interface RoundButtonProps {
  label: string;
  image: ImageSourcePropType;
  onPress: () => void;
}

const RoundButton = ({label, image, onPress}: RoundButtonProps) => (
  <TouchButton changeOpacity accessibilityLabel={label} hitSlop={7} onPress={onPress} style={styles.button}>
    <Image source={image} />
  </TouchButton>
);

const styles = StyleSheet.create({
  buttons: {
    width: PAGE_WIDTH,
    paddingTop: 13 + (lowAndroid ? 0 : NAV_BAR_PADDING_TOP),
    paddingHorizontal: 10,
    flexDirection: 'row',
    justifyContent: 'space-between',
    pointerEvents: 'box-none',
  },
  button: {width: 30, height: 30, alignItems: 'center', justifyContent: 'center'},
  tabs: {marginTop: NAV_BAR_HEIGHT, backgroundColor: Colors.white, boxShadow: '0 2px 6px rgba(0, 0, 0, 0.06)'},
  line: {width: 40},
});
