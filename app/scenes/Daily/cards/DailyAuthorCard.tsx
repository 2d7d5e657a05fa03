import {ImageBackground, StyleSheet, Text, View} from 'react-native';
import {atLeastZero} from '@/app/cells/groups/GroupRow';
import {FollowButton} from '@/app/cells/parts/FollowButton';
import {RoundAvatar} from '@/app/components/RoundAvatar';
import {TouchButton} from '@/app/components/TouchButton';
import {UserTypeTag} from '@/app/components/UserTypeTag';
import {Colors, Sizes} from '@/app/constants/Theme';
import {HomeAvatar} from '@/app/img';
import {open} from '@/app/router';
import {UserProfileContainer} from '@/packages/user/containers/UserProfileContainer';
import {type CardProps, cardStyles, dailyAttributionCode, followEvent} from './card';

/** The card shows the fields of its entry, and ignores the profile that `UserProfileContainer` provides. */
export const DailyAuthorCardWrapper = ({activeUserId, ...entry}: CardProps<4> & {activeUserId?: string}) =>
  entry.userId ? <UserProfileContainer {...entry} component={DailyAuthorCard} /> : <DailyAuthorCard {...entry} />;

export function DailyAuthorCard(props: CardProps<4>) {
  const {userId, nickname, avatar, userType, school, recommendSaying, dailyId} = props;
  const {articleCount, wordCount, likeDegree} = props;
  const handleToPersonalProfile = () =>
    open('PERSONAL_PROFILE', {
      userId,
      userInfo: {id: userId, nickname, avatar, type: userType},
      userDetail: {userId, articleCount, likeDegree, wordCount, school},
      from: dailyAttributionCode('user', dailyId),
    });
  const openAuthor = userId ? handleToPersonalProfile : undefined;
  return (
    <View style={cardStyles.card}>
      <View style={styles.row}>
        <ImageBackground source={HomeAvatar} resizeMode="contain" style={styles.frame}>
          <RoundAvatar uri={avatar} size={70} onPress={openAuthor} />
        </ImageBackground>
        <TouchButton changeOpacity onPress={openAuthor} buttonStyle={styles.facts} style={styles.lines}>
          <View style={[styles.names, styles.beside]}>
            <Text numberOfLines={1} style={styles.name}>
              {nickname}
            </Text>
            <UserTypeTag userType={userType} />
          </View>
          <Text numberOfLines={1} style={[styles.fact, styles.beside]}>
            {school}
          </Text>
          <Text style={styles.fact}>
            {`作品 ${atLeastZero(articleCount)} · 字数 ${atLeastZero(wordCount)} · 喜欢度 ${likeDegree ?? ''}`}
          </Text>
        </TouchButton>
        <FollowButton
          followeeId={userId}
          showType="image"
          buttonStyle={styles.follow}
          customAnalPayload={followEvent}
        />
      </View>
      {Boolean(recommendSaying) && (
        <View style={cardStyles.box}>
          <Text style={cardStyles.boxText}>{recommendSaying}</Text>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: {flexDirection: 'row', alignItems: 'center', marginBottom: 12},
  frame: {width: 84, height: 84, alignItems: 'center', justifyContent: 'center'},
  facts: {flex: 1},
  lines: {minHeight: 70, justifyContent: 'center', paddingLeft: 10},
  // outside the layout, so that the figures below the name can take the full width
  follow: {position: 'absolute', right: 0, top: 17},
  beside: {marginRight: 82},
  names: {flexDirection: 'row', alignItems: 'center', gap: 6},
  name: {flexShrink: 1, fontSize: Sizes.font16, lineHeight: 22, fontWeight: 'bold', color: Colors.mainTextColor},
  fact: {marginTop: 3, fontSize: Sizes.font12, lineHeight: 17, color: Colors.text96},
});
