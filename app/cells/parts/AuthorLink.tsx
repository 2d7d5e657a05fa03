import {StyleSheet, Text} from 'react-native';
import {TouchButton} from '@/app/components/TouchButton';
import type {Attribution} from '@/app/constants/attribution';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ANONYMOUS_NICK_NAME} from '@/app/constants/userTypes';
import {profileOpener} from '../people/PersonRow';
import type {Author} from './AuthorView';

interface AuthorLinkProps {
  label?: string;
  creator?: Author;
  /** Hides the author's name and the link to the profile. */
  anonymousFlag?: boolean;
  from?: Attribution;
}

/** The author's name without a picture. Links to the profile. */
export function AuthorLink({label = '文/', creator, anonymousFlag, from}: AuthorLinkProps) {
  const id = anonymousFlag ? undefined : creator?.id;
  return (
    <TouchButton changeOpacity onPress={profileOpener(id, from)} buttonStyle={styles.link} style={styles.area}>
      <Text numberOfLines={1} style={styles.name}>
        {`${label}${authorName(creator, anonymousFlag)}`}
      </Text>
    </TouchButton>
  );
}

export const authorName = (creator?: Author, anonymousFlag?: boolean) =>
  anonymousFlag ? ANONYMOUS_NICK_NAME : (creator?.nickname ?? '');

const styles = StyleSheet.create({
  link: {alignSelf: 'flex-start', maxWidth: '100%'},
  area: {paddingVertical: 4, paddingRight: 10},
  name: {fontSize: Sizes.font12, lineHeight: 17, color: Colors.text75},
});
