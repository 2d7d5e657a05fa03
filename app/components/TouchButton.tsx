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

export interface AnalyticsPayload {
  event: string;
  code?: number | string;
}

/** Passed to press handlers. `handleLoading(true)` shows a spinner and ignores presses until `handleLoading(false)`. */
export interface TouchButtonHandle {
  handleLoading(isLoading: boolean, loadingStyle?: StyleProp<TextStyle>): void;
}

export interface TouchButtonProps extends Omit<PressableProps, 'onPress' | 'onLongPress' | 'style' | 'children'> {
  onPress?: (button: TouchButtonHandle) => void;
  onLongPress?: (button: TouchButtonHandle) => void;
  /** Without `onLongPress`, a long press does nothing instead of counting as a normal press. */
  ignoresLongPress?: boolean;
  /** The style of the inner box that holds the content. */
  style?: StyleProp<ViewStyle>;
  /** The style of the touch area itself. */
  buttonStyle?: StyleProp<ViewStyle>;
  changeOpacity?: boolean;
  activeOpacity?: number;
  changeUnderlayColor?: boolean;
  underlayColor?: string;
  viewRef?: Ref<View>;
  /** Reported to the statistics service after a press. */
  analPayload?: AnalyticsPayload;
  /** Reported through a cloud function of the backend after a press. */
  customAnalPayload?: AnalyticsPayload;
  children?: ReactNode;
  ref?: Ref<TouchButtonHandle>;
}

const LONG_PRESS = 800;
const DIMMED = 0.4;
const nothing = () => undefined;

/** The press handler of the surrounding `TouchButton`. `RowBody` uses it for screen readers and keyboards. */
export const ButtonPressContext = createContext<(() => void) | undefined>(undefined);

/** The button for everything that can be pressed. For a row that contains buttons of its own use `TouchRow`. */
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
      <ButtonPressContext value={onButtonPress}>
        {loading ? <Spinner content={children} loadingStyle={loading.style} /> : children}
      </ButtonPressContext>
    </View>
  );
  // a button that becomes disabled stays a `Pressable`: a `View` would remount the content, which would lose the focus
  const isButton = useRef(false);
  isButton.current ||= canPress || rest.disabled === true;
  if (!isButton.current) {
    // not a disabled `Pressable`: browsers report everything inside a disabled button as disabled to screen readers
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

function report(analPayload?: AnalyticsPayload, customAnalPayload?: AnalyticsPayload) {
  const eventOf = ({event, code}: AnalyticsPayload) => ({event, attr: {code}});
  if (analPayload) sendAnalysisEvent(eventOf(analPayload), () => undefined);
  if (customAnalPayload) collectStatDatas(eventOf(customAnalPayload));
}

/** Has the colour of the content that it replaces. */
function Spinner({content, loadingStyle}: {content: ReactNode; loadingStyle?: StyleProp<TextStyle>}) {
  const {color, ...style} = StyleSheet.flatten(loadingStyle) ?? {};
  return <ActivityIndicator size="small" color={color ?? colorOf(content)} style={style as ViewStyle} />;
}

function colorOf(content: ReactNode) {
  const only = Children.count(content) === 1 && !Array.isArray(content) ? content : undefined;
  const style = isValidElement<{style?: StyleProp<TextStyle>}>(only) ? StyleSheet.flatten(only.props.style) : undefined;
  return style?.color ?? style?.borderColor ?? Colors.text96;
}
