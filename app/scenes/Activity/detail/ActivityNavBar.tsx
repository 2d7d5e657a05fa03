import {type Ref, useState} from 'react';
import type {NavBarProps} from '@/app/components/NavBar';
import {useHandle} from '@/app/components/useHandle';
import {CoverNavBar} from '../../Feed/detail/CoverNavBar';

export interface ActivityNavBarHandle {
  /** Follows the page, by its scroll offset. */
  follow(offset: number): void;
}

interface ActivityNavBarProps extends NavBarProps {
  ref?: Ref<ActivityNavBarHandle>;
}

const COVERED = 50;

/** Transparent until the page has moved; nothing else is drawn for it. */
export function ActivityNavBar({ref, showRightImage, ...props}: ActivityNavBarProps) {
  const [isOverText, setOverText] = useState(false);
  useHandle(ref, {follow: (offset: number) => setOverText(offset > COVERED)});
  return <CoverNavBar {...props} isOverText={isOverText} hasMenu={showRightImage} />;
}
