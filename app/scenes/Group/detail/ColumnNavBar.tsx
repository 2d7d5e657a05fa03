import {type Ref, useState} from 'react';
import {NavBar} from '@/app/components/NavBar';
import {useHandle} from '@/app/components/useHandle';
import {Colors} from '@/app/constants/Theme';
import {Back, DetailsMoreBlack, MoreWhite, ReturnBlack} from '@/app/img';

export interface ColumnNavBarHandle {
  follow(offset: number): void;
}

interface ColumnNavBarProps {
  name?: string;
  onMenu?: () => void;
  ref?: Ref<ColumnNavBarHandle>;
}

const MAIN = [43, 149, 254];
const WHITE = 255;
const WHITE_AFTER = 100;

/** How far the bar has gone from the blue of the head to white; it goes no further than that. */
const progressAt = (offset: number) => Math.min(Math.max(offset, 0) / WHITE_AFTER, 1);
const colorAt = (progress: number) =>
  progress ? `rgb(${MAIN.map(start => start + (WHITE - start) * progress).join(', ')})` : Colors.mainColor;

/** Turns white while the head scrolls away under it, and then names the column. */
export function ColumnNavBar({name = '', onMenu, ref}: ColumnNavBarProps) {
  const [progress, setProgress] = useState(0);
  useHandle(ref, {follow: (offset: number) => setProgress(progressAt(offset))});
  const isWhite = progress === 1;
  return (
    <NavBar
      title={isWhite ? name : ''}
      titleStyle={{color: Colors.mainTextColor}}
      showLeftImage
      leftImage={isWhite ? ReturnBlack : Back}
      showRightImage={Boolean(onMenu)}
      rightImage={isWhite ? DetailsMoreBlack : MoreWhite}
      rightLabel={onMenu && '更多'}
      rightClickEvent={onMenu}
      isHideShadow={!progress}
      containerStyle={{backgroundColor: isWhite ? Colors.white : colorAt(progress)}}
    />
  );
}
