import {type ReactNode, useContext} from 'react';
import {type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native';
import {isBrowser} from '@/app/platform/os';
import {ButtonPress, TouchButton, type TouchButtonProps} from '../TouchButton';

/**
 * A row that can be pressed and holds buttons of its own. A finger presses it anywhere; a long press opens its sheet, where
 * it has one, and is otherwise a press. Where only some people have a sheet, as of articles, it is nothing for the others:
 * such rows take `ignoresLongPress`. Screen readers and keyboards know no button inside a button: to them the row is only
 * a box, and the `RowBody` in it a button beside the others.
 *
 *   <TouchRow onPress={openArticle} style={styles.row}>
 *     <Avatar userId={author.id} viewProfileEnabled />
 *     <RowBody style={styles.texts}>
 *       <TitleView title={title} />
 *     </RowBody>
 *     <FollowButton followeeId={author.id} />
 *   </TouchRow>
 *
 * Each such row has one `RowBody`, with its texts and without a button. A row that holds no buttons is a `TouchButton`.
 */
export const TouchRow = (props: TouchButtonProps) => (
  <TouchButton {...props} accessible={false} accessibilityRole="none" focusable={false} tabIndex={-1} />
);

interface RowBodyProps {
  /** Said in place of the texts, or where there are none. */
  label?: string;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** Stands for the row around it. */
export function RowBody({label, style, children}: RowBodyProps) {
  const press = useContext(ButtonPress);
  return (
    <View
      accessible={Boolean(press)}
      accessibilityRole={press && 'button'}
      accessibilityLabel={label}
      style={[styles.body, style]}
      {...(press && waysIn(press))}
    >
      {children}
    </View>
  );
}

/** In a browser the row hears each click inside it; phones tell only the view that their screen reader stands on. */
const waysIn = (press: () => void): object =>
  isBrowser ? {} : {focusable: true, onClick: press, onAccessibilityTap: press};

const styles = StyleSheet.create({
  // browsers show another pointer over a button
  body: isBrowser ? ({cursor: 'inherit'} as object) : {},
});
