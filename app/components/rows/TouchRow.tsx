import {type ReactNode, useContext} from 'react';
import {type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native';
import {isBrowser} from '@/app/platform/os';
import {ButtonPressContext, TouchButton, type TouchButtonProps} from '../TouchButton';

/**
 * A row that can be pressed and contains buttons of its own. A press works anywhere on the row. A long press opens the
 * row's action sheet, or counts as a press if there is none. If only some users have a sheet, as for articles, the row
 * sets `ignoresLongPress`, so that a long press does nothing for the others. Screen readers and keyboards can't handle
 * a button inside a button: for them the row is only a box, and its `RowBody` is a button beside the others.
 *
 *   <TouchRow onPress={openArticle} style={styles.row}>
 *     <Avatar userId={author.id} viewProfileEnabled />
 *     <RowBody style={styles.texts}>
 *       <TitleView title={title} />
 *     </RowBody>
 *     <FollowButton followeeId={author.id} />
 *   </TouchRow>
 *
 * Each row has one `RowBody`, which contains its texts and no button. For a row without buttons use `TouchButton`.
 */
export const TouchRow = (props: TouchButtonProps) => (
  <TouchButton {...props} accessible={false} accessibilityRole="none" focusable={false} tabIndex={-1} />
);

interface RowBodyProps {
  /** Read by screen readers instead of the texts. */
  label?: string;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** The part of a `TouchRow` that screen readers and keyboards can press. */
export function RowBody({label, style, children}: RowBodyProps) {
  const press = useContext(ButtonPressContext);
  return (
    <View
      accessible={Boolean(press)}
      accessibilityRole={press && 'button'}
      accessibilityLabel={label}
      style={[styles.body, style]}
      {...(press && pressHandlers(press))}
    >
      {children}
    </View>
  );
}

/**
 * On phones, a screen reader presses only the focused view, so the body needs its own handlers. In browsers, a click on
 * the body also reaches the row.
 */
const pressHandlers = (press: () => void): object =>
  isBrowser ? {} : {focusable: true, onClick: press, onAccessibilityTap: press};

const styles = StyleSheet.create({
  // keeps the mouse pointer of the row: browsers have another one for buttons
  body: isBrowser ? ({cursor: 'inherit'} as object) : {},
});
