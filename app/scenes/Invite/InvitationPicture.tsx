import {Image, ImageBackground, StyleSheet, Text, View} from 'react-native';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {Colors, Sizes} from '@/app/constants/Theme';
import {WEB_WEXA_URL} from '@/app/environment';
import {InvitationBg, InvitationBottom, InvitationPicTitle} from '@/app/img';
import {QrCode} from './QrCode';

interface InvitationPictureProps {
  nickname?: string;
  inviteCode: string;
}

/** The card that is shared with friends as a picture. */
export const InvitationPicture = ({nickname, inviteCode}: InvitationPictureProps) => (
  <View style={styles.card}>
    <ImageBackground source={InvitationBg} style={styles.header}>
      <Image source={InvitationPicTitle} />
      <Text numberOfLines={1} style={styles.greeting}>
        我是 {nickname}
      </Text>
      <Text style={styles.greeting}>我在WEXA写作</Text>
      <Text style={styles.greeting}>期待与你的文字相遇</Text>
    </ImageBackground>
    <Text style={styles.title}>专属邀请码</Text>
    <Text style={styles.code}>{inviteCode}</Text>
    <QrCode text={`${WEB_WEXA_URL}signup?inviteCode=${inviteCode}`} size={60} />
    <Text style={styles.hint}>长按识别图中二维码注册WEXA</Text>
    <Text style={styles.hint}>填写邀请码并完善资料 可获得平台奖励哦</Text>
    <View style={styles.footer}>
      <Image source={InvitationBottom} style={styles.wave} />
    </View>
  </View>
);

const WIDTH = PAGE_WIDTH - 70;
const WAVE = (WIDTH * 90) / 610;

const styles = StyleSheet.create({
  card: {width: WIDTH, alignItems: 'center', backgroundColor: Colors.white},
  header: {width: WIDTH, height: (WIDTH * 400) / 610, alignItems: 'center', justifyContent: 'center', gap: 4},
  greeting: {maxWidth: WIDTH - 40, fontSize: Sizes.font15, lineHeight: 22, color: Colors.white},
  title: {marginTop: 12, fontSize: Sizes.font14, lineHeight: 20, color: Colors.mainTextColor},
  code: {
    marginTop: 4,
    marginBottom: 10,
    paddingHorizontal: 14,
    borderWidth: 1,
    borderRadius: 4,
    borderColor: Colors.mainColor,
    fontSize: Sizes.font16,
    lineHeight: 26,
    fontWeight: 'bold',
    color: Colors.mainColor,
  },
  hint: {marginTop: 6, fontSize: Sizes.font10, lineHeight: 14, color: Colors.text96},
  footer: {width: WIDTH, height: WAVE - 1, overflow: 'hidden'},
  // hides the top row of pixels: in pictures made by a browser, it wrongly repeats the bottom row of the wave
  wave: {width: WIDTH, height: WAVE, marginTop: -1},
});
