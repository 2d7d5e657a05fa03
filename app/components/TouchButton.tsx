import {
  Children,
  createContext,
  isValidElement,
  type ReactNode,
  type Ref,
  useImperativeHandle,
  useMemo,
  useRef,
  useState,
} from 'react';
import {
  ActivityIndicator,
  Pressable,
  type PressableProps,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  View,
  type ViewProps,
  type ViewStyle,
} from 'react-native';
import {Colors} from '@/app/constants/Theme';
import {collectStatDatas, sendAnalysisEvent} from '@/app/services/analytics';

export interface AnalPayload {
  event: string;
  code?: number | string;
}

/** What a press handler gets, to show that its work goes on. */
export interface TouchButtonHandle {
  handleLoading(isLoading: boolean, loadingStyle?: StyleProp<TextStyle>): void;
}

export interface TouchButtonProps extends Omit<PressableProps, 'onPress' | 'onLongPress' | 'style' | 'children'> {
  onPress?: (button: TouchButtonHandle) => void;
  onLongPress?: (button: TouchButtonHandle) => void;
  /** A long press without a handler is nothing; otherwise letting go counts as a press. */
  ignoresLongPress?: boolean;
  /** Of the inner box that holds the content. */
  style?: StyleProp<ViewStyle>;
  /** Of the touch area itself. */
  buttonStyle?: StyleProp<ViewStyle>;
  changeOpacity?: boolean;
  activeOpacity?: number;
  changeUnderlayColor?: boolean;
  underlayColor?: string;
  viewRef?: Ref<View>;
  /** Reported to the statistics interface. */
  analPayload?: AnalPayload;
  /** Reported through the backend's own function. */
  customAnalPayload?: AnalPayload;
  children?: ReactNode;
  ref?: Ref<TouchButtonHandle>;
}

const LONG_PRESS = 800;
const DIMMED = 0.4;
const nothing = () => undefined;

/** Presses the button around: for what stands in it and can be reached by itself. */
export const ButtonPress = createContext<(() => void) | undefined>(undefined);

/** Everything that can be pressed. One that holds buttons of its own is a `TouchRow`. */
export function TouchButton({
  onPress,
  onLongPress,
  ignoresLongPress,
  style,
  buttonStyle,
  changeOpacity,
  activeOpacity,
  changeUnderlayColor,
  underlayColor = Colors.bgColorE0,
  viewRef,
  accessibilityRole,
  analPayload,
  customAnalPayload,
  children,
  ref,
  ...rest
}: TouchButtonProps) {
  const [loading, setLoading] = useState<{style?: StyleProp<TextStyle>}>();
  const isLoading = useRef(false);
  const handle = useMemo<TouchButtonHandle>(
    () => ({
      handleLoading(on, loadingStyle) {
        isLoading.current = on;
        setLoading(on ? {style: loadingStyle} : undefined);
      },
    }),
    [],
  );
  useImperativeHandle(ref, () => handle, [handle]);

  const press = (handler?: (button: TouchButtonHandle) => void) =>
    handler &&
    (() => {
      if (isLoading.current) return;
      handler(handle);
      report(analPayload, customAnalPayload);
    });

  const canPress = Boolean(onPress || onLongPress);
  const onButtonPress = press(onPress);
  const content = (
    <View style={style}>
      <ButtonPress value={onButtonPress}>
        {loading ? <Spinner content={children} loadingStyle={loading.style} /> : children}
      </ButtonPress>
    </View>
  );
  // what was a button stays one: as another view it would lose the keyboard, and its content would be made anew
  const isButton = useRef(false);
  isButton.current ||= canPress || rest.disabled === true;
  if (!isButton.current) {
    // only a box, whose content speaks for itself: browsers call all that stands in a disabled button disabled
    return (
      <View
        ref={viewRef}
        accessible={false}
        {...(rest as ViewProps)}
        accessibilityRole={accessibilityRole}
        style={buttonStyle}
      >
        {content}
      </View>
    );
  }
  return (
    <Pressable
      ref={viewRef}
      accessible={canPress}
      accessibilityRole={accessibilityRole ?? (canPress ? 'button' : undefined)}
      disabled={!canPress}
      onPress={onButtonPress}
      onLongPress={press(onLongPress) ?? (ignoresLongPress ? nothing : undefined)}
      delayLongPress={LONG_PRESS}
      style={({pressed}) => [
        buttonStyle,
        pressed && changeOpacity && {opacity: pressedOpacity(activeOpacity)},
        pressed && changeUnderlayColor && {backgroundColor: underlayColor},
      ]}
      {...rest}
    >
      {content}
    </Pressable>
  );
}

const pressedOpacity = (asked = 0) => (asked > 0 && asked <= 1 ? asked : DIMMED);

function report(analPayload?: AnalPayload, customAnalPayload?: AnalPayload) {
  const eventOf = ({event, code}: AnalPayload) => ({event, attr: {code}});
  if (analPayload) sendAnalysisEvent(eventOf(analPayload), () => undefined);
  if (customAnalPayload) collectStatDatas(eventOf(customAnalPayload));
}

/** In the colour of what it stands for. */
function Spinner({content, loadingStyle}: {content: ReactNode; loadingStyle?: StyleProp<TextStyle>}) {
  const {color, ...style} = StyleSheet.flatten(loadingStyle) ?? {};
  return <ActivityIndicator size="small" color={color ?? colorOf(content)} style={style as ViewStyle} />;
}

function colorOf(content: ReactNode) {
  const only = Children.count(content) === 1 && !Array.isArray(content) ? content : undefined;
  const style = isValidElement<{style?: StyleProp<TextStyle>}>(only) ? StyleSheet.flatten(only.props.style) : undefined;
  return style?.color ?? style?.borderColor ?? Colors.text96;
}
