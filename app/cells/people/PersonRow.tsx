import type {ReactNode} from 'react';
import {type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle} from 'react-native';
import {Divider, RightDivider} from '@/app/components/Divider';
import {RoundAvatar} from '@/app/components/RoundAvatar';
import {RowBody, TouchRow} from '@/app/components/rows/TouchRow';
import type {TouchButtonProps} from '@/app/components/TouchButton';
import {type Attribution, calcuStatFromParam} from '@/app/constants/attribution';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open} from '@/app/router';
import type {Author} from '../parts/AuthorView';
import {publicInfo} from '../parts/publicInfo';

export interface PersonRowProps
  extends Pick<TouchButtonProps, 'onLongPress' | 'ignoresLongPress' | 'analPayload' | 'customAnalPayload'> {
  user?: Author;
  size?: number;
  /** Replaces the user's picture. */
  picture?: ReactNode;
  /** Replaces the nickname. */
  name?: ReactNode;
  line?: string;
  /** 0 lets the line wrap freely. */
  lineCount?: number;
  lineStyle?: StyleProp<TextStyle>;
  right?: ReactNode;
  style?: StyleProp<ViewStyle>;
  onPress?: () => void;
  divider?: 'full' | 'indented' | 'none';
}

export function PersonRow({user = {}, size = 40, picture, name, line, right, divider, ...rest}: PersonRowProps) {
  const {lineCount = 1, lineStyle, style, ...press} = rest;
  return (
    <View style={styles.block}>
      <TouchRow changeUnderlayColor underlayColor={Colors.bgColorF5} {...press} style={[styles.row, style]}>
        {picture ?? <RoundAvatar person={user} size={size} onPress={press.onPress} />}
        <RowBody style={styles.texts}>
          {name ?? (
            <Text numberOfLines={1} style={styles.name}>
              {user.nickname}
            </Text>
          )}
          {Boolean(line) && (
            <Text numberOfLines={lineCount} style={[styles.line, lineStyle]}>
              {line}
            </Text>
          )}
        </RowBody>
        {right}
      </TouchRow>
      {divider === 'full' && <Divider />}
      {divider === 'indented' && <RightDivider />}
    </View>
  );
}

/** Returns a function that opens a user's profile and passes on what the row knows. Undefined without an id. */
export const profileOpener = (
  userId?: string,
  from?: Attribution,
  known: {userInfo?: object; userDetail?: object; isSelf?: boolean} = {},
) =>
  userId
    ? () => {
        const userInfo = known.userInfo && publicInfo(known.userInfo);
        open('PERSONAL_PROFILE', {userId, ...known, userInfo, from: calcuStatFromParam('user', from)});
      }
    : undefined;

const styles = StyleSheet.create({
  block: {backgroundColor: Colors.white},
  row: {minHeight: 72, flexDirection: 'row', alignItems: 'center', gap: 10, paddingHorizontal: 15, paddingVertical: 10},
  texts: {flex: 1, gap: 4},
  name: {fontSize: Sizes.font15, lineHeight: 21, fontWeight: 'bold', color: Colors.mainTextColor},
  line: {fontSize: Sizes.font12, lineHeight: 17, color: Colors.text75},
});
