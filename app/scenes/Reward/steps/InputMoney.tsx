import {useEffect, useRef, useState} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {InputField, InputTypes} from '@/app/components/form/InputField';
import {showToast} from '@/app/components/overlays/Toast';
import {Colors, Sizes} from '@/app/constants/Theme';
import {hideKeyboard} from '@/app/platform/keyboard';
import {updatePayInfo} from '../PayActions';
import {type RewardStepName, showRewardStep} from '../rewardSteps';
import {NO_REFUND} from './ChooseMoney';
import {StepButton, StepCard, StepLink} from './StepCard';

const MIN_AMOUNT = 0.1;
const KEYBOARD_CLOSING_TIME = 250;

export function InputMoney() {
  const [money, setMoney] = useState('');
  const showStep = useStepAfterKeyboard();
  const confirm = () => {
    const yuan = Number(money);
    if (!(yuan >= MIN_AMOUNT)) return showToast({text: '金额最少为0.1元'});
    updatePayInfo({amount: Math.round(yuan * 100)});
    showStep('choosePayChannel');
  };
  return (
    <StepCard title="自定义金额" text={NO_REFUND} button={<StepButton label="确认支付" onPress={confirm} />}>
      <View style={styles.line}>
        <Text style={styles.sign}>￥</Text>
        <InputField
          autoFocus
          inputType={InputTypes.INPUT_MONEY}
          keyboardType="decimal-pad"
          placeholder="0.00"
          maxLength={6}
          editCallback={setMoney}
          containerStyle={styles.field}
          inputStyle={styles.money}
        />
      </View>
      <StepLink label="固定金额" onPress={() => showStep('chooseMoney')} />
    </StepCard>
  );
}

/** Returns a function that closes the keyboard, then shows the next step, unless the user closes the card before. */
function useStepAfterKeyboard() {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  return (next: RewardStepName) => {
    hideKeyboard();
    clearTimeout(timer.current);
    timer.current = setTimeout(() => showRewardStep(next), KEYBOARD_CLOSING_TIME);
  };
}

const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    width: 190,
    marginBottom: 8,
    borderBottomWidth: 1,
    borderBottomColor: Colors.BrColorC8,
  },
  sign: {fontSize: Sizes.font20, color: Colors.mainTextColor},
  field: {flex: 1, borderWidth: 0, backgroundColor: Colors.trans},
  money: {fontSize: 28, paddingHorizontal: 4},
});
