import {StyleSheet} from 'react-native';
import {NavBar, type NavBarProps} from '@/app/components/NavBar';
import {Colors} from '@/app/constants/Theme';
import {Back, DeepblueBack, DetailsMoreBlack, MoreWhite} from '@/app/img';
import {osName} from '@/app/platform/os';

interface CoverNavBarProps extends NavBarProps {
  /** The cover is scrolled away, so that the bar is over the text. */
  isOverText: boolean;
  top?: number;
  hasMenu?: boolean;
}

const overCover = {
  bgColor: Colors.trans,
  titleColor: Colors.trans,
  leftImage: Back,
  rightImage: MoreWhite,
  rightTextColor: Colors.white,
  borderBottomColor: Colors.trans,
};
const overText = {
  bgColor: Colors.white,
  titleColor: Colors.mainTextColor,
  leftImage: DeepblueBack,
  rightImage: DetailsMoreBlack,
  rightTextColor: Colors.mainTextColor,
  borderBottomColor: Colors.BrColor,
};

/** Transparent over the cover of a page, white over its text. */
export function CoverNavBar({isOverText, top, hasMenu, ...props}: CoverNavBarProps) {
  const look = isOverText ? overText : overCover;
  return (
    <NavBar
      titleStyle={{color: look.titleColor}}
      showLeftImage
      leftImage={look.leftImage}
      showRightImage
      rightImage={hasMenu ? look.rightImage : undefined}
      rightLabel={hasMenu ? '更多' : undefined}
      rightTextStyle={{color: look.rightTextColor}}
      isHideShadow={osName === 'android' || !isOverText}
      containerStyle={[
        {top, backgroundColor: look.bgColor},
        osName === 'android' && {
          borderBottomWidth: StyleSheet.hairlineWidth,
          borderBottomColor: look.borderBottomColor,
        },
      ]}
      {...props}
    />
  );
}
