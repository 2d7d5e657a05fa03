import {Image, type StyleProp, StyleSheet, Text, View, type ViewStyle} from 'react-native';
import {RoundAvatar} from '@/app/components/RoundAvatar';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ANONYMOUS_NICK_NAME, DEFAULT_NICK_NAME, NORMAL, STUDENT, TEACHER} from '@/app/constants/userTypes';
import {ScoreLine} from '@/app/img';
import {osName} from '@/app/platform/os';
import {open} from '@/app/router';
import {type DateInput, timeText} from '@/app/services/times';
import type {UserDetailFields} from '@/packages/user/records/UserDetail';
import type {UserInfoFields} from '@/packages/user/records/UserInfo';

export type Author = Partial<
  Pick<UserInfoFields, 'id' | 'nickname' | 'avatar' | 'gender' | 'type'> & Pick<UserDetailFields, 'school'>
>;

export interface AuthorViewProps {
  creator?: Author;
  /** Hides the author's name and picture, and the link to the profile. */
  anonymousFlag?: boolean;
  pubTime?: DateInput;
  activeUserId?: string;
  /** Leaves out the school, so that everything fits on one line. */
  hideCampus?: boolean;
  /** Shows the time below the name, instead of the school. */
  isTimeBelow?: boolean;
  /** "score" shows a score instead of the time. */
  authorType?: string;
  score?: number;
  /** Only the picture opens the profile. A press on the name does nothing and doesn't reach the row. */
  isNameQuiet?: boolean;
  /** The attribution code for the profile. */
  from?: string;
  style?: StyleProp<ViewStyle>;
  avatarStyle?: StyleProp<ViewStyle>;
}

const nobody: Author = {};
const nothing = () => undefined;
const onlyText = {accessible: false, accessibilityRole: 'none', focusable: false, tabIndex: -1} as const;
const typesWithSchool = [NORMAL, STUDENT, TEACHER];

export function AuthorView({creator, anonymousFlag, pubTime, activeUserId, from, ...look}: AuthorViewProps) {
  const {hideCampus, isTimeBelow, isNameQuiet, authorType, score, style, avatarStyle} = look;
  const author = (!anonymousFlag && creator) || nobody;
  const {id, nickname, type = '', school} = author;
  const isScored = !hideCampus && authorType === 'score';
  const hasScore = isScored && score !== 0;
  const openProfile = id ? () => open('PERSONAL_PROFILE', {userId: id, from}) : undefined;
  const time = <Text style={[styles.time, isTimeBelow && styles.below]}>{timeText(pubTime)}</Text>;
  return (
    <View style={[styles.line, isScored && styles.scored, style]}>
      <RoundAvatar
        person={author}
        size={32}
        viewProfileEnabled
        anonymousFlag={anonymousFlag}
        isSelf={activeUserId === id}
        from={from}
        containerStyle={avatarStyle}
      />
      <TouchButton
        changeOpacity={!isNameQuiet}
        onPress={isNameQuiet ? nothing : openProfile}
        {...(isNameQuiet && onlyText)}
        buttonStyle={styles.rest}
        style={[styles.line, styles.texts, isScored && styles.scored]}
      >
        <View style={[styles.person, !hideCampus && styles.grown, hasScore && styles.besideScore]}>
          <Text numberOfLines={1} style={styles.name}>
            {anonymousFlag ? ANONYMOUS_NICK_NAME : nickname || DEFAULT_NICK_NAME}
          </Text>
          {isTimeBelow && time}
          {!hideCampus && !isTimeBelow && Boolean(school) && typesWithSchool.includes(type) && (
            <Text numberOfLines={1} style={styles.school}>{`${school} `}</Text>
          )}
        </View>
        {isScored ? hasScore && <Score score={score} /> : !isTimeBelow && time}
      </TouchButton>
    </View>
  );
}

export const CompactAuthor = (props: AuthorViewProps) => (
  <AuthorView hideCampus avatarStyle={styles.small} {...props} />
);

const Score = ({score}: {score?: number}) => (
  <View style={styles.score}>
    <Text style={styles.figure}>
      {score}
      <Text style={styles.space}>{'  '}</Text>
    </Text>
    <Image source={ScoreLine} style={styles.scoreLine} />
  </View>
);

const styles = StyleSheet.create({
  small: {width: 24, height: 24, borderRadius: 12},
  line: {flexDirection: 'row', alignItems: 'center'},
  rest: {flex: 1},
  texts: {gap: 6},
  person: {flexShrink: 1, marginLeft: 8},
  grown: {flexGrow: 1},
  besideScore: {marginRight: 90},
  name: {fontSize: Sizes.font13, lineHeight: 18, color: Colors.textBB9},
  school: {fontSize: Sizes.font11, lineHeight: 15, color: Colors.text75},
  time: {flexShrink: 0, fontSize: Sizes.font12, lineHeight: 18, color: Colors.textB4},
  below: {lineHeight: 17},
  scored: {minHeight: 46, alignItems: 'flex-start'},
  score: {position: 'absolute', top: 0, right: -4, alignItems: 'center'},
  figure: {fontFamily: 'BrushScriptStd', fontStyle: 'italic', fontSize: 39, lineHeight: 44, color: Colors.red},
  space: {fontSize: Sizes.font12},
  scoreLine: {marginTop: osName === 'ios' ? -18 : -10},
});
