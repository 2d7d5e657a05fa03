import {Fragment, type ReactNode} from 'react';
import {Image, Pressable, ScrollView, type StyleProp, StyleSheet, Text, View, type ViewStyle} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ArrowUp, Checkmark, DropDownBluegrey, DropDownGrey} from '@/app/img';
import {useBlockPresses} from '@/app/router/PressGuard';
import {Divider} from '../Divider';
import {useBackToClose} from '../overlays/useBackToClose';
import {type AnalyticsPayload, TouchButton} from '../TouchButton';

export interface DropChoice {
  text: string;
  customAnalPayload?: AnalyticsPayload;
}

export const choicesOf = (texts: readonly string[]): DropChoice[] => texts.map(text => ({text}));

interface DropLabelProps {
  text: string;
  isOpen?: boolean;
  /** If missing, the label is disabled, because there is nothing to choose. */
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
}

export const DROP_LABEL_HEIGHT = 40;

/** Shows the current choice and opens the menu. */
export const DropLabel = ({text, isOpen = false, onPress, style}: DropLabelProps) => (
  <TouchButton
    changeOpacity
    aria-expanded={isOpen}
    onPress={onPress && (() => onPress())}
    buttonStyle={[styles.label, style]}
    style={styles.labelContent}
  >
    <Text numberOfLines={1} style={[styles.labelText, isOpen && styles.chosen, !onPress && styles.off]}>
      {text}
    </Text>
    <Image source={!onPress ? DropDownGrey : isOpen ? ArrowUp : DropDownBluegrey} />
  </TouchButton>
);

interface DropMenuProps<Choice> {
  choices: readonly Choice[];
  /** The text of the current choice. */
  selected?: string;
  onSelect: (choice: Choice, index: number) => void;
  onClose: () => void;
  /** A press on the backdrop doesn't close the menu. */
  staysOpen?: boolean;
  /** The distance of the menu from the top of the container. The backdrop covers everything below. */
  top?: number;
  rowHeight?: number;
  /** Shown above the choices, for instance a copy of the `DropLabel` that the menu covers. */
  children?: ReactNode;
  style?: StyleProp<ViewStyle>;
}

/** The choices below a label, above a backdrop. Render it last in its container, and only while it is open. */
export function DropMenu<Choice extends DropChoice>(props: DropMenuProps<Choice>) {
  const {choices, selected, onSelect, onClose, staysOpen, top = 0, rowHeight = 45, children, style} = props;
  useBlockPresses(true);
  useBackToClose(true, onClose);
  return (
    <View style={[styles.layer, {top}, style]}>
      {staysOpen ? (
        <Pressable accessible={false} style={styles.shade} />
      ) : (
        <Pressable accessibilityRole="button" accessibilityLabel="关闭菜单" onPress={onClose} style={styles.shade} />
      )}
      <View style={styles.menu}>
        {children}
        <ScrollView bounces={false} style={styles.rows}>
          {choices.map((choice, index) => (
            <Fragment key={choice.text}>
              {index > 0 && <Divider style={styles.divider} />}
              <TouchButton
                changeUnderlayColor
                underlayColor={Colors.bgColorF5}
                aria-selected={choice.text === selected}
                customAnalPayload={choice.customAnalPayload}
                onPress={() => {
                  onClose();
                  onSelect(choice, index);
                }}
                style={[styles.row, {height: rowHeight}]}
              >
                <Text numberOfLines={1} style={[styles.text, choice.text === selected && styles.chosen]}>
                  {choice.text}
                </Text>
                {choice.text === selected && <Image source={Checkmark} />}
              </TouchButton>
            </Fragment>
          ))}
        </ScrollView>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  label: {height: DROP_LABEL_HEIGHT, backgroundColor: Colors.white},
  labelContent: {height: DROP_LABEL_HEIGHT, flexDirection: 'row', alignItems: 'center', gap: 6, paddingHorizontal: 15},
  labelText: {flexShrink: 1, fontSize: Sizes.font14, fontWeight: 'bold', color: Colors.mainTextColor},
  off: {color: Colors.textB4},
  layer: {position: 'absolute', left: 0, right: 0, bottom: 0, zIndex: 100, overflow: 'hidden'},
  shade: {...StyleSheet.absoluteFill, backgroundColor: Colors.alphaBlack04},
  menu: {maxHeight: '100%', backgroundColor: Colors.white},
  rows: {flexGrow: 0, maxHeight: 500},
  row: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', paddingHorizontal: 15},
  text: {flexShrink: 1, fontSize: Sizes.font14, color: Colors.text75},
  chosen: {color: Colors.mainColor},
  divider: {marginLeft: 15},
});
