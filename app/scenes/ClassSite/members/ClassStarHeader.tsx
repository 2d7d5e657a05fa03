import {ImageBackground, StyleSheet, Text, View} from 'react-native';
import {atLeastZero} from '@/app/cells/groups/GroupRow';
import {FollowButton} from '@/app/cells/parts/FollowButton';
import {profileOpener} from '@/app/cells/people/PersonRow';
import {UserTypeTag} from '@/app/components/UserTypeTag';
import {Colors, Sizes} from '@/app/constants/Theme';
import {getTypeOrAllInfo} from '@/app/constants/userTypes';
import {StarBg} from '@/app/img';
import type {GroupProvidedProps} from '@/packages/content/containers/GroupContainer';
import {profileAttribution} from './classMembers';
import {StarAvatar} from './StarAvatar';

export function ClassStarHeader({siteClassStar}: Pick<GroupProvidedProps, 'siteClassStar'>) {
  const {userInfo, detailInfo} = siteClassStar;
  const {id, nickname, penName, type} = userInfo ?? {};
  const {articleCount, wordCount, likeDegree = 0} = detailInfo ?? {};
  const info = getTypeOrAllInfo(detailInfo, type);
  return (
    <ImageBackground source={StarBg} resizeMode="stretch" style={styles.card} imageStyle={styles.picture}>
      <Text style={styles.title}>班级之星</Text>
      <View style={styles.row}>
        <StarAvatar user={userInfo ?? {}} size={60} onPress={profileOpener(id, profileAttribution(true))} />
        <View style={styles.texts}>
          <View style={styles.line}>
            <Text numberOfLines={1} style={styles.name}>
              {penName || nickname}
            </Text>
            <UserTypeTag userType={type} />
          </View>
          {Boolean(info) && (
            <Text numberOfLines={1} style={styles.info}>
              {info}
            </Text>
          )}
          <Text numberOfLines={1} style={styles.info}>
            {`作品 ${atLeastZero(articleCount)} · 字数 ${atLeastZero(wordCount)} · 喜欢度 ${likeDegree}`}
          </Text>
        </View>
        <FollowButton followeeId={id} showType="imageWhite" isSingle style={styles.follow} />
      </View>
    </ImageBackground>
  );
}

const styles = StyleSheet.create({
  card: {paddingTop: 12, paddingHorizontal: 15, paddingBottom: 16, marginBottom: 10},
  // otherwise the picture would have its own size
  picture: {width: '100%', height: '100%'},
  title: {marginBottom: 14, textAlign: 'center', fontSize: Sizes.font15, fontWeight: 'bold', color: Colors.white},
  row: {flexDirection: 'row', alignItems: 'center', gap: 12},
  texts: {flex: 1, gap: 4},
  line: {flexDirection: 'row', alignItems: 'center', gap: 6},
  name: {flexShrink: 1, fontSize: Sizes.font16, lineHeight: 22, fontWeight: 'bold', color: Colors.white},
  // a dark circle, because the background picture is light behind the white icon
  follow: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 20,
    backgroundColor: Colors.alphaBlack02,
  },
  info: {fontSize: Sizes.font12, lineHeight: 17, color: Colors.white},
});
