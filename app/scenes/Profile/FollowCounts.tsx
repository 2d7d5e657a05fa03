import {StyleSheet, Text, View} from 'react-native';
import {countOrDash} from '@/app/components/lists/countOrDash';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {handleFollowee, handleFollower} from './openFollows';
import type {ProfileProps} from './profileProps';
import type {ProfileDatas} from './useProfileDatas';

export const FollowCounts = ({page, datas: {userDetailCount}}: {page: ProfileProps; datas: ProfileDatas}) => (
  <View style={styles.bar}>
    <TouchButton
      changeOpacity
      analPayload={{code: 70204, event: '用户详情-查看关注列表'}}
      onPress={() => handleFollowee(page)}
      buttonStyle={styles.half}
      style={styles.inHalf}
    >
      <Text style={styles.text}>关注 {countOrDash(userDetailCount.followeeCount)}</Text>
    </TouchButton>
    <View style={styles.line} />
    <TouchButton
      changeOpacity
      analPayload={{code: 70205, event: '用户详情-查看粉丝列表'}}
      onPress={() => handleFollower(page)}
      buttonStyle={styles.half}
      style={styles.inHalf}
    >
      <Text style={styles.text}>粉丝 {countOrDash(userDetailCount.followerCount)}</Text>
    </TouchButton>
  </View>
);

const styles = StyleSheet.create({
  bar: {flexDirection: 'row', alignItems: 'center', backgroundColor: Colors.white},
  half: {flex: 1},
  inHalf: {minHeight: 68, alignItems: 'center', justifyContent: 'center'},
  line: {width: StyleSheet.hairlineWidth, height: 32, backgroundColor: '#ededed'},
  text: {fontSize: Sizes.font15, color: Colors.mainTextColor},
});
