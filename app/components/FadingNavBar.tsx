import {type Ref, useState} from 'react';
import {Colors} from '@/app/constants/Theme';
import {Back, DetailsMoreBlack, MoreWhite, ReturnBlack} from '@/app/img';
import {NavBar} from './NavBar';
import {useHandle} from './useHandle';

export interface FadingNavBarHandle {
  setScrollOffset(offset: number): void;
}

interface FadingNavBarProps {
  /** The colour of the bar before the user scrolls: red, green and blue, each from 0 to 255. */
  color: readonly [number, number, number];
  /** The scroll offset at which the bar has become white. */
  fadeLength: number;
  /** The title, which shows only on the white bar. */
  name?: string;
  onMenu?: () => void;
  ref?: Ref<FadingNavBarHandle>;
}

const WHITE = 255;

/** A bar that has the given `color` at first and fades to white while the user scrolls down. */
export function FadingNavBar({color, fadeLength, name = '', onMenu, ref}: FadingNavBarProps) {
  const [progress, setProgress] = useState(0);
  useHandle(ref, {
    // past `fadeLength` the state stays the same, so scrolling causes no more renders
    setScrollOffset: (offset: number) => setProgress(Math.min(Math.max(offset, 0) / fadeLength, 1)),
  });
  const isWhite = progress === 1;
  const channels = color.map(start => start + (WHITE - start) * progress);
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
      containerStyle={{backgroundColor: isWhite ? Colors.white : `rgb(${channels.join(', ')})`}}
    />
  );
}
