import {useEffect, useRef, useState} from 'react';
import {Image, type ImageSourcePropType, StyleSheet, Text, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {showToast} from '@/app/components/overlays/Toast';
import {TouchButton} from '@/app/components/TouchButton';
import {useMounted} from '@/app/components/useMounted';
import {Colors, Sizes} from '@/app/constants/Theme';
import {PayAlipay, PayWechat, WalletNor, WalletNot} from '@/app/img';
import {PingppModule} from '@/app/platform/nativeModules';
import {failureWords} from '../../Account/refusalWords';
import {yuan} from '../../Wallet/money';
import {fetchWalletInfo, getPayInfo, getUserInfo, PAY_TYPE} from '../PayActions';
import {showRewardStep} from '../rewardSteps';
import {StepCard} from './StepCard';
import {tipIsSettled, tipOnce} from './tipOnce';

export function ChoosePayChannel() {
  const [payInfo] = useState(getPayInfo);
  const {balance, isLoading} = useWallet();
  const {pay, isPaying} = usePaying();
  const isEnough = balance !== undefined && balance >= payInfo.amount;
  const isDisabled = !isEnough && !isLoading;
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
          icon={isDisabled ? WalletNot : WalletNor}
          text="钱包支付"
          more={`（余额:${yuan(balance)}元）`}
          isDisabled={isDisabled}
          onPress={() => isEnough && showRewardStep('chooseResult')}
        />
      </View>
    </StepCard>
  );
}

function useWallet() {
  const [wallet, setWallet] = useState<{balance?: number; isLoading: boolean}>({isLoading: true});
  useEffect(() => {
    fetchWalletInfo({
      userId: getUserInfo()?.id ?? '',
      onSuccess: answer => answer.code === 0 && setWallet({balance: answer.wallet.balance, isLoading: false}),
      onFailed: () => setWallet({isLoading: false}),
    });
  }, []);
  return wallet;
}

type Provider = typeof PAY_TYPE.WX | typeof PAY_TYPE.ALIPAY;

/** Pays through the application of a provider, one payment at a time. */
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
    try {
      const {code, charge, isPaid} = await tipOnce(payInfo, channel);
      if (isPaid) return showRewardStep('paySuccess');
      if (!isMounted()) return;
      if (code !== 0) return setBusy(false);
      // until the provider has answered, a second payment could not be told from the first
      PingppModule.createPayment(JSON.stringify(charge), result => {
        setBusy(false);
        if (tellResult(result)) tipIsSettled(payInfo);
      });
    } catch (error) {
      if (!isMounted()) return;
      setBusy(false);
      showToast({text: failureWords(error, '创建订单失败')});
    }
  };
  return {pay, isPaying};
}

/** Answers whether it is clear what became of the money. */
function tellResult(text: string): boolean {
  const {pay_result: result = '', error_msg: reason}: {pay_result?: string; error_msg?: string} = JSON.parse(text);
  const isCancelled = result.includes('cancel');
  const isNotInstalled = reason === 'wx_app_not_installed';
  if (result === 'success') showRewardStep('paySuccess');
  else if (isCancelled) showToast({text: '支付已取消'});
  else if (isNotInstalled) showToast({text: '请先安装微信'});
  return result === 'success' || result === 'invalid' || isCancelled || isNotInstalled;
}

interface ChannelProps {
  icon: ImageSourcePropType;
  text: string;
  more?: string;
  isDisabled?: boolean;
  onPress: () => void;
}

const Channel = ({icon, text, more, isDisabled, onPress}: ChannelProps) => (
  <TouchButton changeOpacity={!isDisabled} aria-disabled={isDisabled} onPress={() => onPress()} style={styles.channel}>
    <Image source={icon} />
    <Text style={[styles.text, isDisabled && styles.grey]}>
      {text}
      {more && <Text style={styles.more}>{more}</Text>}
    </Text>
    {isDisabled && <Text style={styles.more}>余额不足</Text>}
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
