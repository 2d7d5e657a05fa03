import {StyleSheet, Text, View} from 'react-native';
import {RightDivider} from '@/app/components/Divider';
import {TouchButton} from '@/app/components/TouchButton';
import {ACTIVITY, CAMPUS, PLATE} from '@/app/constants/GroupTypes';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open} from '@/app/router';
import {getOwnValue} from '@/packages/common/getOwnValue';
import {CardHead} from './CardHead';
import {type CardProps, cardStyles, coverSource, dailyAttributionCode, getStatFromParams} from './card';
import {DailyImageCover} from './DailyImageCover';

interface DailyArticleCardProps {
  data: Omit<CardProps<1>, 'dailyId'>;
  dailyId: string;
}

export function DailyArticleCard({data, dailyId}: DailyArticleCardProps) {
  const {feedId, feedTitle, cover, userId, creatorName, creatorAvatar, creatorSchool, editorSaying, groupId} = data;
  const author = {id: userId, nickname: creatorName, avatar: creatorAvatar};
  const getFeedDetailPayload = () => ({
    feedId,
    feedType: 'article',
    creatorId: userId,
    title: feedTitle,
    cover,
    ...author,
    from: dailyAttributionCode('feed', dailyId),
  });
  const openAuthor = (known?: object) =>
    userId && open('PERSONAL_PROFILE', {userId, ...known, from: dailyAttributionCode('user', dailyId)});
  const handleToUser = () => openAuthor();
  const handleToPersonalProfile = () => openAuthor({userInfo: author});
  const handleToFeed = () => open('FEED_DETAIL', getFeedDetailPayload());
  return (
    <View style={cardStyles.card}>
      <CardHead
        picture={creatorAvatar}
        name={creatorName}
        school={creatorSchool}
        followeeId={userId}
        onPress={handleToUser}
        onPicturePress={handleToPersonalProfile}
      />
      <DailyImageCover
        source={coverSource(cover)}
        style={cardStyles.cover}
        data={{type: 'feed', content: getFeedDetailPayload()}}
        from={getStatFromParams(dailyId)}
      />
      <TouchButton changeOpacity onPress={handleToFeed}>
        <Text numberOfLines={1} style={cardStyles.title}>
          {feedTitle}
        </Text>
        <Text style={cardStyles.text}>{editorSaying}</Text>
      </TouchButton>
      {Boolean(groupId) && <ComeFrom {...data} dailyId={dailyId} />}
    </View>
  );
}

const kinds: Record<string, string> = {interest: 'column', classSite: 'classSite'};

/** The attribution code for opening a column or a class; empty for all other groups. */
const getStatFrom = (groupType: string, dailyId: string) => {
  const kind = getOwnValue(kinds, groupType);
  return kind ? dailyAttributionCode(kind, dailyId) : '';
};

function ComeFrom({groupId, groupType = '', groupName, dailyId}: CardProps<1>) {
  const handleGroupDetail = () => {
    const from = getStatFrom(groupType, dailyId);
    switch (groupType) {
      case PLATE:
        return open('PLATE_HOME_VIEW', {groupId, from: dailyAttributionCode('plate', dailyId)});
      // `GROUP_DETAIL_VIEW` would show an activity or a school as a class
      case ACTIVITY:
        return open('ACTIVITY_PRACTICE_DETAILS', {groupId, groupType, from});
      case CAMPUS:
        return open('CAMPUS_DETAIL', {groupId, groupName, from});
      default:
        return open('GROUP_DETAIL_VIEW', {groupId, groupType, from});
    }
  };
  return (
    <>
      <RightDivider style={styles.line} />
      <View style={styles.place}>
        <Text style={styles.faint}>来自 </Text>
        <TouchButton changeOpacity onPress={handleGroupDetail} buttonStyle={styles.group} style={styles.groupBox}>
          <Text numberOfLines={1} style={[styles.faint, cardStyles.link]}>
            {`[${groupType === PLATE ? '版块' : '专栏'}] ${groupName ?? ''}`}
          </Text>
        </TouchButton>
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  line: {marginTop: 15, marginLeft: 0},
  place: {flexDirection: 'row', alignItems: 'center', marginBottom: -15},
  group: {flexShrink: 1},
  groupBox: {minHeight: 44, justifyContent: 'center'},
  faint: {fontSize: Sizes.font12, lineHeight: 18, color: Colors.textB4},
});
