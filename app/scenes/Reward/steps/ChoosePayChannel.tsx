import {useRef, useState} from 'react';
import {Image, type ImageSourcePropType, StyleSheet, Text, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {showToast} from '@/app/components/overlays/Toast';
import {TouchButton} from '@/app/components/TouchButton';
import {useMounted} from '@/app/components/useMounted';
import {Colors, Sizes} from '@/app/constants/Theme';
import {PayAlipay, PayWechat, WalletNor, WalletNot} from '@/app/img';
import {PingppModule} from '@/app/platform/nativeModules';
import {captureState} from '@/app/services/currentStore';
import {isSameUser} from '@/packages/common/slices';
import {actionErrorMessage} from '../../Account/errorMessage';
import {formatYuan} from '../../Wallet/money';
import {getPayInfo, PAY_TYPE} from '../PayActions';
import {showRewardStep} from '../rewardSteps';
import {StepCard} from './StepCard';
import {finishTip, showTipRefusal, showTipResult, tipOnce} from './tipOnce';
import {useWallet} from './useWallet';

export function ChoosePayChannel() {
  const [payInfo] = useState(getPayInfo);
  const {balance, hasFailed, reload} = useWallet();
  const {pay, isPaying} = usePaying();
  const isTooLittle = balance !== undefined && balance < payInfo.amount;
  const payFromWallet = () => {
    if (hasFailed) reload();
    else if (balance !== undefined && !isTooLittle) showRewardStep('chooseResult');
  };
  return (
    <StepCard
      title="选择支付方式"
      cover={isPaying && <LoadingOverlay indicatorStyle={styles.spinner} />}
      style={styles.sheet}
    >
      <View style={styles.channels}>
        <Channel icon={PayWechat} text="微信支付" onPress={() => pay(PAY_TYPE.WX)} />
        <Divider />
        <Channel icon={PayAlipay} text="支付宝支付" onPress={() => pay(PAY_TYPE.ALIPAY)} />
        <Divider />
        <Channel
          icon={isTooLittle ? WalletNot : WalletNor}
          text="钱包支付"
          more={`（余额:${formatYuan(balance)}元）`}
          note={isTooLittle ? '余额不足' : hasFailed && '点击重新加载'}
          isDisabled={isTooLittle}
          onPress={payFromWallet}
        />
      </View>
    </StepCard>
  );
}

type Provider = typeof PAY_TYPE.WX | typeof PAY_TYPE.ALIPAY;

/** Pays through the app of a provider, one payment at a time. */
function usePaying() {
  const [payInfo] = useState(getPayInfo);
  const [isPaying, setPaying] = useState(false);
  const isBusy = useRef(false);
  const isMounted = useMounted();
  const setBusy = (on: boolean) => {
    isBusy.current = on;
    setPaying(on);
  };

  const pay = async (channel: Provider) => {
    if (isBusy.current) return;
    setBusy(true);
    const atStart = captureState();
    try {
      const tip = await tipOnce(payInfo, channel);
      const {code, charge, isPaid} = tip;
      if (isPaid) {
        setBusy(false);
        return isSameUser(atStart) && showTipResult(tip, payInfo);
      }
      // the user has closed the sheet, so the provider must not ask for money
      if (!isMounted()) return finishTip(payInfo, atStart);
      if (code !== 0) {
        setBusy(false);
        return showTipRefusal(tip);
      }
      // stays busy until the provider responds, because the results of two payments couldn't be told apart
      PingppModule.createPayment(JSON.stringify(charge), text => {
        setBusy(false);
        const result: Result = JSON.parse(text);
        if (isResultKnown(result)) finishTip(payInfo, atStart);
        if (isSameUser(atStart)) showResult(result);
      });
    } catch (error) {
      if (!isMounted()) return;
      setBusy(false);
      showToast({text: actionErrorMessage(error, '创建订单失败')});
    }
  };
  return {pay, isPaying};
}

interface Result {
  pay_result?: string;
  error_msg?: string;
}

const isCancelled = ({pay_result = ''}: Result) => pay_result.includes('cancel');
const isNotInstalled = ({error_msg}: Result) => error_msg === 'wx_app_not_installed';
/** Whether it is known what has happened to the money. */
const isResultKnown = (result: Result) =>
  ['success', 'invalid'].includes(result.pay_result ?? '') || isCancelled(result) || isNotInstalled(result);

function showResult(result: Result) {
  if (result.pay_result === 'success') showRewardStep('paySuccess');
  else if (isCancelled(result)) showToast({text: '支付已取消'});
  else if (isNotInstalled(result)) showToast({text: '请先安装微信'});
}

interface ChannelProps {
  icon: ImageSourcePropType;
  text: string;
  more?: string;
  /** Shown at the end of the row. */
  note?: string | false;
  isDisabled?: boolean;
  onPress: () => void;
}

const Channel = ({icon, text, more, note, isDisabled, onPress}: ChannelProps) => (
  <TouchButton changeOpacity={!isDisabled} aria-disabled={isDisabled} onPress={() => onPress()} style={styles.channel}>
    <Image source={icon} />
    <Text style={[styles.text, isDisabled && styles.grey]}>
      {text}
      {more && <Text style={styles.more}>{more}</Text>}
    </Text>
    {note && <Text style={styles.more}>{note}</Text>}
  </TouchButton>
);

const styles = StyleSheet.create({
  sheet: {paddingTop: 20, paddingHorizontal: 0, paddingBottom: 0},
  channels: {flex: 1, alignSelf: 'stretch', marginTop: 16, paddingHorizontal: 20},
  channel: {flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 76},
  text: {flex: 1, fontSize: Sizes.font16, color: Colors.mainTextColor},
  grey: {color: Colors.textB4},
  more: {fontSize: Sizes.font13, color: Colors.text75},
  spinner: {position: 'relative', top: 0, left: 0},
});
