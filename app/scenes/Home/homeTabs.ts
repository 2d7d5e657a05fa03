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
import {chooseArticleType, type Press, showFindPage, showLibrary, showMessages, showMine} from './onTabIconPressed';

interface HomeTab {
  name: string;
  resting: ImageSourcePropType;
  chosen: ImageSourcePropType;
  onPress: (press: Press) => unknown;
  /** Whether the tab ever shows; the one for writing only opens something. */
  isScene: boolean;
  /** The count behind its red dot. */
  news?: 'followCount' | 'unreadMsgCnt';
}

/** The home tabs, by the key of their scene. */
export const homeTabs: Record<TabKey, HomeTab> = {
  FIND_INDEX: {
    name: '发现',
    resting: CommunityNor,
    chosen: CommunitySel,
    onPress: showFindPage,
    isScene: true,
    news: 'followCount',
  },
  DOCUMENT_INDEX: {name: '文库', resting: ResourceNor, chosen: ResourceSel, onPress: showLibrary, isScene: true},
  PUBLISH_INDEX: {name: '写作', resting: Add, chosen: Add, onPress: chooseArticleType, isScene: false},
  MESSAGE_INDEX: {
    name: '消息',
    resting: InformationNor,
    chosen: InformationSel,
    onPress: showMessages,
    isScene: true,
    news: 'unreadMsgCnt',
  },
  MINE_INDEX: {name: '我的', resting: MineNor, chosen: MineSel, onPress: showMine, isScene: true},
};
