import {Image, StyleSheet, Text} from 'react-native';
import {SubmitButton} from '@/app/components/form/SubmitButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {PayPhone} from '@/app/img';
import {open, type SceneProps} from '@/app/router';
import {
  ModifyUserProfileContainer,
  type ModifyUserProfileProvidedProps,
} from '@/packages/user/containers/ModifyUserProfileContainer';
import {BindPhoneLayout} from './BindPhoneLayout';

type Given = SceneProps['BIND_PHONE_STEP_ONE'];

const BindPhoneStepOneView = (props: Given) => (
  <ModifyUserProfileContainer {...props} component={BindPhoneStatusView} />
);
export default BindPhoneStepOneView;

function BindPhoneStatusView({userInfo: {phone}, pageFrom}: Given & ModifyUserProfileProvidedProps) {
  const change = () =>
    phone
      ? open('BIND_PHONE_STEP_TWO', {type: 'replace'})
      : open('BIND_PHONE_STEP_THREE', {type: 'replace', title: '绑定手机', pageFrom});
  return (
    <BindPhoneLayout title="绑定手机">
      <Image source={PayPhone} style={styles.picture} />
      <Text style={styles.text}>{phone ? `当前绑定手机号:${phone}` : '未绑定'}</Text>
      <SubmitButton label={phone ? '更换手机' : '绑定手机号码'} onPress={change} />
    </BindPhoneLayout>
  );
}

const styles = StyleSheet.create({
  picture: {alignSelf: 'center', marginTop: 30},
  text: {textAlign: 'center', fontSize: Sizes.font16, lineHeight: 24, color: Colors.mainTextColor},
});
