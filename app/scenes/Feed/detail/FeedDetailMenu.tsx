import {PopupMenu} from '@/app/components/menus/PopupMenu';
import {useShareResults} from '@/app/components/share/ShareService';
import type {MenuItem} from './createMenus';
import type {FeedDetailProps} from './feedDetailProps';
import {feedMenuActions} from './feedMenuActions';

interface FeedDetailMenuProps {
  feed: FeedDetailProps;
  menus: (MenuItem & {isLastIndex?: boolean})[];
  isShow: boolean;
  onClose: () => void;
}

export function FeedDetailMenu({feed, menus, isShow, onClose}: FeedDetailMenuProps) {
  useShareResults();
  return (
    <PopupMenu
      isShow={isShow}
      onClose={onClose}
      menus={menus.map(item => ({...item, clickEvent: () => void feedMenuActions[item.type](feed)}))}
    />
  );
}
