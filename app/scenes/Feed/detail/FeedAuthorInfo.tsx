import {Image, StyleSheet, Text, View} from 'react-native';
import type {Author} from '@/app/cells/parts/AuthorView';
import {FollowButton} from '@/app/cells/parts/FollowButton';
import {Divider} from '@/app/components/Divider';
import {RoundAvatar} from '@/app/components/RoundAvatar';
import {RowBody, TouchRow} from '@/app/components/rows/TouchRow';
import {UserTypeTag} from '@/app/components/UserTypeTag';
import {type Attribution, calcuStatFromParam} from '@/app/constants/attribution';
import {Colors, Sizes} from '@/app/constants/Theme';
import {
  ANONYMOUS_NICK_NAME,
  DEFAULT_NICK_NAME,
  getTypeOrAllInfo,
  OTHER,
  PARENT,
  type UserSchool,
} from '@/app/constants/userTypes';
import {FollowWhite} from '@/app/img';
import {open} from '@/app/router';

const BLANK = '\u00a0';

interface FeedAuthorInfoProps {
  anonymousFlag?: boolean;
  creator?: Author;
  creatorDetail?: UserSchool;
  from?: Attribution;
  /** The author may not be loaded yet. */
  isLoading?: boolean;
}

/** The author. An anonymous author, often a minor, has no name, avatar, link or follow button. */
export function FeedAuthorInfo({anonymousFlag, creator, creatorDetail, from, isLoading}: FeedAuthorInfoProps) {
  const author = !anonymousFlag && creator?.id ? creator : undefined;
  const unnamed = isLoading && !author ? '' : DEFAULT_NICK_NAME;
  const name = anonymousFlag ? ANONYMOUS_NICK_NAME : author?.nickname || unnamed;
  const code = calcuStatFromParam('user', from);
  const hasNote = author && author.type !== OTHER && author.type !== PARENT;
  // reserves the line until the school is loaded, so that the name doesn't move
  const note = hasNote ? getTypeOrAllInfo(creatorDetail, author.type) || (isLoading ? BLANK : '') : '';
  return (
    <View style={styles.block}>
      <TouchRow
        changeUnderlayColor
        style={styles.row}
        onPress={author && (() => open('PERSONAL_PROFILE', {userId: author.id, from: code}))}
      >
        <RoundAvatar person={author} anonymousFlag={anonymousFlag} size={36} viewProfileEnabled from={code} />
        <RowBody style={styles.person}>
          <View style={styles.line}>
            <Text style={styles.name} numberOfLines={1}>
              {name}
            </Text>
            <UserTypeTag userType={author?.type} />
          </View>
          {Boolean(note) && (
            <Text style={styles.note} numberOfLines={1}>
              {note}
            </Text>
          )}
        </RowBody>
        {author && (
          <FollowButton
            followeeId={author.id}
            isSingle
            getStyle={filled}
            getLoadingStyle={whiteSpinner}
            renderCustomView={(notFollowing: boolean) => (notFollowing ? <FilledFollow /> : undefined)}
          />
        )}
      </TouchRow>
      <Divider />
    </View>
  );
}

// the background belongs to the button, because a spinner replaces `FilledFollow` while a request runs
const filled = (notFollowing: boolean) => notFollowing && styles.follow;
const whiteSpinner = (notFollowing: boolean) => ({color: notFollowing ? Colors.white : Colors.text96});

const FilledFollow = () => (
  <>
    <Image source={FollowWhite} />
    <Text style={styles.followText}>关注</Text>
  </>
);

const styles = StyleSheet.create({
  block: {backgroundColor: Colors.white},
  row: {flexDirection: 'row', alignItems: 'center', paddingVertical: 14, paddingHorizontal: 20},
  person: {flex: 1, marginHorizontal: 10, gap: 4},
  line: {flexDirection: 'row', alignItems: 'center', gap: 6},
  name: {flexShrink: 1, fontSize: Sizes.font15, color: Colors.mainTextColor},
  follow: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    minWidth: 76,
    height: 28,
    borderRadius: 2,
    backgroundColor: Colors.mainColor,
  },
  followText: {fontSize: Sizes.font12, color: Colors.white},
  note: {fontSize: Sizes.font12, color: Colors.text75},
});
