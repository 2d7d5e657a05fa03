import {Image, StyleSheet, Text, View} from 'react-native';
import {NavBar} from '@/app/components/NavBar';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ApplyTeacher, MineCenterSet} from '@/app/img';
import {open} from '@/app/router';
import type {MineProps} from './mineProps';

/** Buttons for the settings and, for teachers who aren't certified yet, for their certification. */
export const MineNavBar = (props: MineProps) => (
  <NavBar
    disabledBack
    isHideShadow
    disabledAutoChangeStatusBar
    containerStyle={styles.bar}
    rightView={<RightButtons {...props} />}
  />
);

function RightButtons({isUserLogined, activeUserId = '', activeUserInfo, activeUserDetail}: MineProps) {
  const {teacherIdentifiedStatus: status} = activeUserDetail;
  const canApply = activeUserInfo.type === 'teacher' && status !== 'review_passed';
  return (
    <View style={styles.right}>
      {canApply && (
        <TouchButton
          changeOpacity
          onPress={() => open('APPLY_CERTIFICATION', {userId: activeUserId})}
          customAnalPayload={{event: '我的-点击申请认证按钮'}}
          style={styles.button}
        >
          <Image source={ApplyTeacher} />
          <Text style={styles.label}>{status === 'in_review' ? '认证审核中' : '申请认证教师'}</Text>
        </TouchButton>
      )}
      <TouchButton
        changeOpacity
        onPress={() => open(isUserLogined ? 'SETTING_VIEW' : 'LOGIN_VIEW')}
        accessibilityLabel="设置"
        style={styles.button}
      >
        <Image source={MineCenterSet} />
      </TouchButton>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {backgroundColor: Colors.trans},
  right: {flexDirection: 'row', paddingRight: 8},
  button: {height: 44, paddingHorizontal: 8, flexDirection: 'row', alignItems: 'center'},
  label: {marginLeft: 4, fontSize: Sizes.font14, color: Colors.mainTextColor},
});
