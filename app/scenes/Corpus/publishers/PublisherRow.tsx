import {StyleSheet, Text, View} from 'react-native';
import {PersonRow, profileOpener} from '@/app/cells/people/PersonRow';
import type {Attribution} from '@/app/constants/attribution';
import type {Identity} from '@/app/constants/identities';
import {Colors, Sizes} from '@/app/constants/Theme';
import type {CorpusWriter} from '@/packages/common/contract/corpora';
import {getOwnValue} from '@/packages/common/getOwnValue';

interface PublisherRowProps {
  user: CorpusWriter;
  isAdmin?: boolean;
  activeUserId?: string;
  from?: Attribution;
}

const GUEST = {text: '嘉宾', backgroundColor: '#C1A174'};
const badges: Record<Identity, typeof GUEST> = {
  teacher: {text: '老师', backgroundColor: '#FFCF1F'},
  normal: {text: '学生', backgroundColor: '#6FD473'},
  parent: GUEST,
  other: GUEST,
};

/** The pen name is a member's name in the class. Only he himself and managers see it. */
export function PublisherRow({user, isAdmin, activeUserId, from}: PublisherRowProps) {
  const {userId, nickname, penName, avatar, type, articleCount} = user;
  const isKnown = isAdmin || userId === activeUserId;
  const {text, backgroundColor} = getOwnValue(badges, type) ?? GUEST;
  return (
    <PersonRow
      user={{avatar}}
      name={
        <View style={styles.line}>
          <Text numberOfLines={1} style={styles.name}>
            {(isKnown && penName) || nickname}
          </Text>
          <Text style={[styles.badge, {backgroundColor}]}>{text}</Text>
        </View>
      }
      right={articleCount > 0 && <Text style={styles.count}>{`发文${articleCount}篇`}</Text>}
      onPress={profileOpener(userId, from)}
      divider="full"
    />
  );
}

const styles = StyleSheet.create({
  line: {flexDirection: 'row', alignItems: 'center', gap: 6},
  name: {flexShrink: 1, fontSize: Sizes.font15, lineHeight: 21, color: Colors.mainTextColor},
  badge: {
    flexShrink: 0,
    paddingHorizontal: 6,
    borderRadius: 8,
    overflow: 'hidden',
    fontSize: Sizes.font10,
    lineHeight: 16,
    color: Colors.white,
  },
  count: {fontSize: Sizes.font12, color: Colors.text96},
});
