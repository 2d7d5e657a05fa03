import {type StyleProp, StyleSheet, Text, type TextStyle} from 'react-native';
import type {Attribution} from '@/app/constants/attribution';
import {Colors} from '@/app/constants/Theme';
import {collapseEmptyLines} from '@/app/services/CommonUtils';
import {profileOpener} from '../people/PersonRow';

interface AtUser {
  id?: string;
  nickname?: string;
}

interface AtUserTextProps {
  content?: string;
  /** The users who are mentioned in the text. */
  atUsers?: readonly AtUser[];
  /** Shown before the text. */
  label?: string;
  labelStyle?: StyleProp<TextStyle>;
  textStyle?: StyleProp<TextStyle>;
  from?: Attribution;
}

interface Piece {
  text: string;
  user?: AtUser;
}

/**
 * Splits a text into mentions, which have a `user`, and other text. A name without white space behind it isn't a
 * mention. Several spaces behind a mention become one.
 */
export function splitAtMentions(content: string, atUsers: readonly AtUser[]): Piece[] {
  const pieces: Piece[] = [];
  let plain = '';
  const add = (piece?: Piece) => {
    if (plain) pieces.push({text: plain});
    plain = '';
    if (piece) pieces.push(piece);
  };
  // words alternate with the white space that follows them
  const runs = content.split(/(\s+)/);
  for (let index = 0; index < runs.length; index += 2) {
    const [word, blank = ''] = [runs[index], runs[index + 1]];
    const first = word.indexOf('@');
    if (!blank || first < 0 || first === word.length - 1) {
      plain += word + blank;
      continue;
    }
    const name = word.slice(word.lastIndexOf('@'));
    const user = atUsers.findLast(({nickname}) => name === `@${nickname}`);
    const lines = blank.slice(blank.search(/[\n\r]|$/));
    plain += user ? word.slice(0, -name.length) : word + (lines || ' ');
    if (user) add({text: `${name} `, user});
    if (user) plain = lines;
  }
  add();
  return pieces;
}

/** A text in which each mention links to the user's profile. */
export const AtUserText = ({content = '', atUsers = [], label, labelStyle, textStyle, from}: AtUserTextProps) => (
  <Text style={textStyle}>
    {Boolean(label) && <Text style={labelStyle}>{label}</Text>}
    {splitAtMentions(collapseEmptyLines(content), atUsers).map(({text, user}, index) =>
      user ? (
        <Text key={index} accessibilityRole="link" onPress={profileOpener(user.id, from)} style={styles.link}>
          {text}
        </Text>
      ) : (
        text
      ),
    )}
  </Text>
);

const styles = StyleSheet.create({link: {color: Colors.textBB9}});
