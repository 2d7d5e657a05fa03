import {useState} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {showToast} from '@/app/components/overlays/Toast';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {updatePayInfo} from '../PayActions';
import {showRewardStep} from '../rewardSteps';
import {StepButton, StepCard, StepLink} from './StepCard';

/** In yuan. */
const AMOUNTS = [1, 2, 5, 10, 15, 20];

export const NO_REFUND = '赏金会存入作者钱包 无法退回';

export function ChooseMoney() {
  const [chosen, choose] = useState<number>();
  const confirm = () => {
    if (!chosen) return showToast({text: '请先选择金额'});
    updatePayInfo({amount: chosen * 100});
    showRewardStep('choosePayChannel');
  };
  return (
    <StepCard title="给作者鼓励" text={NO_REFUND} button={<StepButton label="确认支付" onPress={confirm} />}>
      <View style={styles.amounts}>
        {AMOUNTS.map(yuan => (
          <TouchButton
            key={yuan}
            changeOpacity
            aria-selected={yuan === chosen}
            onPress={() => choose(yuan)}
            customAnalPayload={{event: `文章详情-点击${yuan}元金额`, code: 0}}
            style={[styles.amount, yuan === chosen && styles.chosen]}
          >
            <Text style={[styles.yuan, yuan === chosen && styles.chosenYuan]}>{`￥${yuan}`}</Text>
          </TouchButton>
        ))}
      </View>
      <StepLink label="自定义金额" onPress={() => showRewardStep('inputMoney')} />
    </StepCard>
  );
}

const styles = StyleSheet.create({
  amounts: {flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 10},
  amount: {
    width: 80,
    minHeight: 36,
    borderRadius: 4,
    borderWidth: 1,
    borderColor: Colors.mainColor,
    alignItems: 'center',
    justifyContent: 'center',
  },
  chosen: {backgroundColor: Colors.mainColor},
  yuan: {fontSize: Sizes.font15, color: Colors.mainColor},
  chosenYuan: {color: Colors.white},
});
