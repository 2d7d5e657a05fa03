import type {ImageSourcePropType} from 'react-native';
import {
  Add,
  CommunityNor,
  CommunitySel,
  InformationNor,
  InformationSel,
  MineNor,
  MineSel,
  ResourceNor,
  ResourceSel,
} from '@/app/img';
import type {TabKey} from '@/app/router/sceneKeys';
import {chooseArticleType, showFindPage, showLibrary, showMessages, showMine, type TabPress} from './onTabIconPressed';

interface HomeTab {
  name: string;
  icon: ImageSourcePropType;
  selectedIcon: ImageSourcePropType;
  onPress: (press: TabPress) => unknown;
  /** False for the publish tab, which has no page: its icon only opens the choice of what to write. */
  isScene: boolean;
  /** The count that decides whether the red dot shows. */
  redDotCount?: 'followCount' | 'unreadMsgCnt';
}

export const homeTabs: Record<TabKey, HomeTab> = {
  FIND_INDEX: {
    name: '发现',
    icon: CommunityNor,
    selectedIcon: CommunitySel,
    onPress: showFindPage,
    isScene: true,
    redDotCount: 'followCount',
  },
  DOCUMENT_INDEX: {name: '文库', icon: ResourceNor, selectedIcon: ResourceSel, onPress: showLibrary, isScene: true},
  PUBLISH_INDEX: {name: '写作', icon: Add, selectedIcon: Add, onPress: chooseArticleType, isScene: false},
  MESSAGE_INDEX: {
    name: '消息',
    icon: InformationNor,
    selectedIcon: InformationSel,
    onPress: showMessages,
    isScene: true,
    redDotCount: 'unreadMsgCnt',
  },
  MINE_INDEX: {name: '我的', icon: MineNor, selectedIcon: MineSel, onPress: showMine, isScene: true},
};
