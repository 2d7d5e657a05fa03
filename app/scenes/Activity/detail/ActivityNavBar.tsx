import {type Ref, useState} from 'react';
import type {NavBarProps} from '@/app/components/NavBar';
import {useHandle} from '@/app/components/useHandle';
import {CoverNavBar} from '../../Feed/detail/CoverNavBar';

export interface ActivityNavBarHandle {
  /** To be called with the page's scroll offset. */
  follow(offset: number): void;
}

interface ActivityNavBarProps extends NavBarProps {
  ref?: Ref<ActivityNavBarHandle>;
}

const COVERED = 50;

/** Has `isOverText` as its own state, so that scrolling re-renders only the bar, not the page. */
export function ActivityNavBar({ref, showRightImage, ...props}: ActivityNavBarProps) {
  const [isOverText, setOverText] = useState(false);
  useHandle(ref, {follow: (offset: number) => setOverText(offset > COVERED)});
  return <CoverNavBar {...props} isOverText={isOverText} hasMenu={showRightImage} />;
}
