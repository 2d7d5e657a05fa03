import {type Ref, useState} from 'react';
import {NavBar, type NavBarProps} from '@/app/components/NavBar';
import {useHandle} from '@/app/components/useHandle';
import {Colors} from '@/app/constants/Theme';
import {MoreWhite} from '@/app/img';

export interface GroupNavBarHandle {
  /** Called with true when the join buttons of the page are scrolled out of sight. */
  follow(isPast: boolean): void;
}

interface GroupNavBarProps extends NavBarProps {
  /** Set for users outside the class: the bar shows a join button while the page's join buttons are out of sight. */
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
