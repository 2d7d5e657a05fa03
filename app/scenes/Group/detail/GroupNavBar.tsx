import {type Ref, useState} from 'react';
import {NavBar, type NavBarProps} from '@/app/components/NavBar';
import {useHandle} from '@/app/components/useHandle';
import {Colors} from '@/app/constants/Theme';
import {MoreWhite} from '@/app/img';

export interface GroupNavBarHandle {
  /** Whether the buttons by which one joins are scrolled away. */
  follow(isPast: boolean): void;
}

interface GroupNavBarProps extends NavBarProps {
  /** Who isn't in the class finds the way in here when its buttons are out of sight. */
  onJoin?: () => void;
  onMenu?: () => void;
  ref?: Ref<GroupNavBarHandle>;
}

export function GroupNavBar({onJoin, onMenu, ref, ...props}: GroupNavBarProps) {
  const [isPast, setPast] = useState(false);
  useHandle(ref, {follow: setPast});
  const offersJoin = Boolean(onJoin) && isPast;
  return (
    <NavBar
      {...props}
      showLeftImage
      isHideShadow
      titleStyle={{color: Colors.white}}
      showRightText={offersJoin}
      rightText="申请加入"
      showRightImage={Boolean(onMenu)}
      rightImage={MoreWhite}
      rightLabel={onMenu && '更多'}
      rightClickEvent={offersJoin ? onJoin : onMenu}
    />
  );
}
