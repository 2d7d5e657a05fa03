import {Image, StyleSheet, Text, View} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import {
  Follow,
  FollowEachOther,
  Following,
  FollowingPeopleWhite,
  FollowPeopleEachOtherWhite,
  FollowPeopleWhite,
  HomeFollow,
  HomeFollowEachOther,
  HomeFollowing,
  SmallFollow,
  SmallFollowEachOther,
  SmallFollowing,
} from '@/app/img';
import {type FollowStatus, followStatusEnum} from '@/packages/user/followStatus';

const {FOLLOWED, FOLLOWEDEACH} = followStatusEnum;

// in this order: not following, following, following each other
const pictures = {
  text: [Follow, Following, FollowEachOther],
  image: [HomeFollow, HomeFollowing, HomeFollowEachOther],
  imageSmall: [SmallFollow, SmallFollowing, SmallFollowEachOther],
  imageWhite: [FollowPeopleWhite, FollowingPeopleWhite, FollowPeopleEachOtherWhite],
};
const labels = ['关注', '已关注', '相互关注'];

export type FollowShowType = keyof typeof pictures;

export function FollowStatusLabel({showType, status}: {showType: FollowShowType; status?: FollowStatus}) {
  const place = status === FOLLOWED ? 1 : status === FOLLOWEDEACH ? 2 : 0;
  const picture = <Image source={pictures[showType][place]} accessibilityLabel={labels[place]} />;
  if (showType !== 'text') return picture;
  return (
    <View style={styles.face}>
      {picture}
      <Text style={[styles.label, place > 0 && styles.done]}>{labels[place]}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  face: {flexDirection: 'row', alignItems: 'center', gap: 3},
  label: {fontSize: Sizes.font12, color: Colors.mainColor},
  done: {color: Colors.text96},
});
