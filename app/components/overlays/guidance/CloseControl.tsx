import {Image, type ImageSourcePropType, type StyleProp, type ViewStyle} from 'react-native';
import {type AnalyticsPayload, TouchButton} from '@/app/components/TouchButton';
import {CloseBtnC} from '@/app/img';

interface CloseControlProps {
  onPress: () => void;
  picture?: ImageSourcePropType;
  style?: StyleProp<ViewStyle>;
  customAnalPayload?: AnalyticsPayload;
}

export const CloseControl = ({onPress, picture = CloseBtnC, style, customAnalPayload}: CloseControlProps) => (
  <TouchButton
    changeOpacity
    accessibilityLabel="关闭"
    hitSlop={10}
    onPress={() => onPress()}
    buttonStyle={style}
    customAnalPayload={customAnalPayload}
  >
    <Image source={picture} />
  </TouchButton>
);
