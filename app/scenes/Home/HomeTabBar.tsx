import type {BottomTabBarProps} from '@react-navigation/bottom-tabs';
import {Image, StyleSheet, View} from 'react-native';
import {PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors} from '@/app/constants/Theme';
import * as ImageAssets from '@/app/img';
import {open, setActiveTab} from '@/app/router';
import {tabKeys} from '@/app/router/sceneKeys';

const icons = {
  FIND_INDEX: {name: '发现', resting: ImageAssets.IconwexaNor, chosen: ImageAssets.IconwexaSel},
  DOCUMENT_INDEX: {name: '文库', resting: ImageAssets.ResourceNor, chosen: ImageAssets.ResourceSel},
  PUBLISH_INDEX: {name: '写作', resting: ImageAssets.TabPublishBtn, chosen: ImageAssets.TabPublishBtn},
  MESSAGE_INDEX: {name: '消息', resting: ImageAssets.InformationNor, chosen: ImageAssets.InformationSel},
  MINE_INDEX: {name: '我的', resting: ImageAssets.MineNor, chosen: ImageAssets.MineSel},
};

export function HomeTabBar({state}: BottomTabBarProps) {
  return (
    <View style={styles.bar}>
      {tabKeys.map((key, index) => (
        <TouchButton
          key={key}
          accessibilityLabel={icons[key].name}
          buttonStyle={styles.tab}
          onPress={() => {
            setActiveTab(index);
            open(key);
          }}
        >
          <Image source={state.index === index ? icons[key].chosen : icons[key].resting} />
        </TouchButton>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    height: 49 + PAGE_PADDING_BOTTOM,
    paddingBottom: PAGE_PADDING_BOTTOM,
    backgroundColor: Colors.tabBarBgColor,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: Colors.BrColor,
  },
  tab: {flex: 1, alignItems: 'center', justifyContent: 'center'},
});
