import {Image, StyleSheet, Text, View} from 'react-native';
import {RoundAvatar} from '@/app/components/RoundAvatar';
import {RowBody} from '@/app/components/rows/TouchRow';
import {TouchButton} from '@/app/components/TouchButton';
import {getGroupTypeNameWithSymbol} from '@/app/constants/GroupTypeNames';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DEFAULT_NICK_NAME} from '@/app/constants/userTypes';
import {DeepblueMore} from '@/app/img';
import {timeText} from '@/app/services/times';
import type {Dynamic} from './dynamic';
import {analyticsPayloadOf} from './dynamicPayloads';
import {analyticsContextOf, openEntryAuthor} from './openDynamic';

/** Shows the entry's author, or the group if a group has accepted the article. */
export function DynamicHeader({row, onMore}: {row: Dynamic; onMore: () => void}) {
  const {status = {}, source = {}, group = {}} = row;
  const isByGroup = status.type === 'contributeAndRepostFeed';
  const press = () => openEntryAuthor(row);
  const time = [timeText(status.createdAt), status.timelineTypeText].filter(Boolean).join('  ');
  return (
    <View style={styles.line}>
      <TouchButton changeOpacity accessibilityLabel="头像" onPress={press}>
        <RoundAvatar person={isByGroup ? {avatar: group.coverImage} : source} size={32} />
      </TouchButton>
      <View style={styles.texts}>
        <TouchButton changeOpacity onPress={press} buttonStyle={styles.author}>
          <Text numberOfLines={1} style={styles.name}>
            {isByGroup
              ? `${getGroupTypeNameWithSymbol(group.subType)}${group.name ?? ''}`
              : source.nickname || DEFAULT_NICK_NAME}
          </Text>
        </TouchButton>
        <RowBody label={`${time} ${status.message || row.feed?.title || ''}`}>
          <Text numberOfLines={1} style={styles.time}>
            {time}
          </Text>
        </RowBody>
      </View>
      <TouchButton
        changeOpacity
        accessibilityLabel="更多"
        analPayload={analyticsPayloadOf('more', analyticsContextOf(row))}
        onPress={onMore}
        style={styles.more}
      >
        <Image source={DeepblueMore} />
      </TouchButton>
    </View>
  );
}

const styles = StyleSheet.create({
  line: {flexDirection: 'row', alignItems: 'center'},
  texts: {flex: 1, marginLeft: 8},
  author: {alignSelf: 'flex-start', maxWidth: '100%'},
  name: {fontSize: Sizes.font14, lineHeight: 20, color: Colors.textBB9},
  time: {fontSize: Sizes.font12, lineHeight: 17, color: Colors.text75},
  more: {minWidth: 44, minHeight: 36, marginRight: -10, alignItems: 'center', justifyContent: 'center'},
});
