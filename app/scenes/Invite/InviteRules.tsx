import {StyleSheet, Text, View} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';

const RULES = [
  '1、邀请好友注册并完善资料后，你与好友两人将获得XX里程与XX积分奖励；',
  '2、点击「立即分享邀请」按钮，分享带有邀请码的链接给好友，邀请注册并完善资料信息；',
  '3、复制「邀请码」发给好友，通过WEXA App/WEB网页版注册时，填写邀请码完成注册；',
  '4、使用第三方登录或忘记填入邀请码的用户，在注册10天后内，可进行补填邀请码获取奖励；',
  '5、被邀请人仅限获得一次奖励；邀请人同过推荐多个好友可获得多个奖励；',
  '6、通过班级邀请码注册同样能获得以上奖励；',
  '7、如果过程中发现通过作弊手段获得奖励的，将取消奖励，并追究法律责任！',
];

export const InviteRules = () => (
  <View style={styles.card}>
    <View style={styles.head}>
      <View style={styles.line} />
      <Text style={styles.title}>邀请奖励规则</Text>
      <View style={styles.line} />
    </View>
    {RULES.map(rule => (
      <Text key={rule} style={styles.rule}>
        {rule}
      </Text>
    ))}
  </View>
);

const styles = StyleSheet.create({
  card: {
    marginTop: 15,
    marginHorizontal: 15,
    paddingVertical: 20,
    paddingHorizontal: 20,
    gap: 8,
    borderRadius: 8,
    backgroundColor: Colors.white,
  },
  head: {flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 10, marginBottom: 4},
  line: {width: 24, height: 1, backgroundColor: Colors.mainColor},
  title: {fontSize: Sizes.font15, fontWeight: 'bold', color: Colors.mainTextColor},
  rule: {fontSize: Sizes.font13, lineHeight: 20, color: Colors.text75},
});
