import {memo} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {Avatar} from '@/app/components/Avatar';
import {TouchButton} from '@/app/components/TouchButton';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ANONYMOUS_NICK_NAME, DEFAULT_NICK_NAME} from '@/app/constants/userTypes';
import {open} from '@/app/router';
import {type DateInput, timeText} from '@/app/services/times';
import type {Author} from '../parts/AuthorView';
import {FeedTagView} from '../parts/FeedTagView';
import {ArticleCard} from './ArticleCard';
import {authorInGroup, type GroupArticle, openManagerSheet, removeFromGroup, stickEntry, timeOf} from './groupArticles';

interface GroupPersonAuthorLineProps {
  creator?: Author;
  pubTime?: DateInput;
  activeUserId?: string;
  from?: string;
}

/** The author with the time below his name. */
export function GroupPersonAuthorLine({creator = {}, pubTime, activeUserId, from}: GroupPersonAuthorLineProps) {
  const {id, nickname, avatar, gender} = creator;
  return (
    <View style={styles.line}>
      <Avatar
        isUser
        viewProfileEnabled
        userId={id}
        isSelf={activeUserId === id}
        uri={avatar}
        gender={gender}
        from={from}
        width={32}
        height={32}
        radius={16}
      />
      <TouchButton
        changeOpacity
        onPress={id ? () => open('PERSONAL_PROFILE', {userId: id, from}) : undefined}
        buttonStyle={styles.author}
      >
        <Text numberOfLines={1} style={styles.name}>
          {nickname || DEFAULT_NICK_NAME}
        </Text>
        <Text style={styles.time}>{timeText(pubTime)}</Text>
      </TouchButton>
    </View>
  );
}

const remove = (row: GroupArticle) => removeFromGroup(row, '确定要从专栏中移除该文章吗');

/** An article of a column in which only its editors publish. */
const GroupPersonArticleCell = memo((row: GroupArticle) => {
  const {feed, isSticked, config, passedProps} = row;
  if (!feed?.id) return null;
  return (
    <ArticleCard
      cell={row}
      header={
        <View style={styles.line}>
          <GroupPersonAuthorLine
            creator={feed.anonymousFlag ? {nickname: ANONYMOUS_NICK_NAME} : authorInGroup(row)}
            pubTime={timeOf(row)}
            activeUserId={config?.activeUserId}
            from={calcuStatFromParam('user', passedProps?.from)}
          />
          {isSticked && <FeedTagView specialTagTypes={['top']} />}
        </View>
      }
      tags={{isSingle: false}}
      titleLines={2}
      abstractLines={2}
      isCountedByIcons
      onLongPress={() => openManagerSheet(row, [stickEntry(row), ['移除该文章', remove]])}
      below={!passedProps?.isLastRow && <View style={styles.band} />}
      divider="none"
    />
  );
});
export default GroupPersonArticleCell;

const styles = StyleSheet.create({
  line: {flex: 1, flexDirection: 'row', alignItems: 'center'},
  author: {flex: 1, marginLeft: 8},
  name: {fontSize: Sizes.font13, lineHeight: 18, color: Colors.textBB9},
  time: {fontSize: Sizes.font12, lineHeight: 17, color: Colors.textB4},
  band: {height: 12, backgroundColor: Colors.bgColor},
});
