import {StyleSheet} from 'react-native';
import {hideGuide} from '@/app/components/overlays/DialogManager';
import {PayPhone} from '@/app/img';
import {open} from '@/app/router';
import {StepButton, StepCard} from './StepCard';

const bind = () => {
  hideGuide();
  open('ACCOUNT_SECURITY', {pageFrom: 'reward'});
};

/** Large tips from the wallet need a phone number. After binding one, the user continues with `InputVerifyCode`. */
export const BindPhone = () => (
  <StepCard
    picture={PayPhone}
    pictureStyle={styles.picture}
    title="手机绑定支付"
    text={'当前账户未绑定手机号\n暂时无法进行大额支付验证\n请先绑定手机号再继续'}
    button={<StepButton label="去绑定" onPress={bind} />}
  />
);

const styles = StyleSheet.create({picture: {width: 105, height: 70}});
