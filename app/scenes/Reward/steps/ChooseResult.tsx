import {useState} from 'react';
import {StyleSheet, Text} from 'react-native';
import type {TouchButtonHandle} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {LARGE_TIP} from '@/packages/common/contract/limits';
import {formatYuan} from '../../Wallet/money';
import {getPayInfo, getUserInfo} from '../PayActions';
import {showRewardStep} from '../rewardSteps';
import {payFromWallet} from './payFromWallet';
import {StepButton, StepCard} from './StepCard';
import {useWallet} from './useWallet';

/** Confirms a tip that is paid from the wallet. */
export function ChooseResult() {
  const [payInfo] = useState(getPayInfo);
  const [user] = useState(getUserInfo);
  const {balance} = useWallet();

  const confirm = (button: TouchButtonHandle) => {
    if (payInfo.amount < LARGE_TIP) payFromWallet(payInfo, button);
    else showRewardStep(user?.phone ? 'inputVerifyCode' : 'bindPhone');
  };
  return (
    <StepCard title="使用钱包支付" button={<StepButton label="确认支付" onPress={confirm} />}>
      <Text style={styles.amount}>{`￥${payInfo.amount / 100}`}</Text>
      <Text style={styles.balance}>{`可用余额:${formatYuan(balance)}元`}</Text>
    </StepCard>
  );
}

const styles = StyleSheet.create({
  amount: {fontSize: 36, fontWeight: 'bold', color: Colors.mainTextColor},
  balance: {marginTop: 10, fontSize: Sizes.font13, color: Colors.text96},
});
