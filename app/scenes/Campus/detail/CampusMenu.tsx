import {useState} from 'react';
import {PopupMenu, type PopupMenuItem} from '@/app/components/menus/PopupMenu';
import {Colors} from '@/app/constants/Theme';
import {CAMPUS_GUIDE_URL} from '@/app/environment';
import {open} from '@/app/router';

interface CampusMenuProps {
  menus: readonly (PopupMenuItem & {type: string})[];
  isShow: boolean;
  onClose: () => void;
}

const openGuide = () =>
  open('BANNER_DETAIL', {
    title: '校园支持',
    btnType: 'campus_support',
    url: CAMPUS_GUIDE_URL,
    containerStyle: {backgroundColor: Colors.navBarColorGreen},
  });

/** The menu of a school that isn't certified yet. */
export function CampusMenu({menus, isShow, onClose}: CampusMenuProps) {
  const [prepared] = useState(() =>
    menus.map((item, index) => ({
      ...item,
      isLastIndex: index === menus.length - 1,
      clickEvent: item.type === 'addCampusSupport' ? openGuide : undefined,
    })),
  );
  return <PopupMenu isShow={isShow} menus={prepared} onClose={onClose} />;
}
