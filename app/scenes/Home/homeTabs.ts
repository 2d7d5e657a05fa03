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
  /** False for the publish tab, which has no page: its icon only opens the choice of what to write. */
  isScene: boolean;
  /** The count that decides whether the red dot shows. */
  news?: 'followCount' | 'unreadMsgCnt';
}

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
