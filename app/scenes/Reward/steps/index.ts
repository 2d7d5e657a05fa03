import type {ComponentType} from 'react';
import type {RewardStepName} from '../rewardSteps';
import {BindPhone} from './BindPhone';
import {ChooseMoney} from './ChooseMoney';
import {ChoosePayChannel} from './ChoosePayChannel';
import {ChooseResult} from './ChooseResult';
import {InputMoney} from './InputMoney';
import {InputVerifyCode} from './InputVerifyCode';
import {IOSMessage} from './IOSMessage';
import {PayFail} from './PayFail';
import {PaySuccess} from './PaySuccess';

/** The payment steps, by the `guidanceType` of their card. */
export const steps: Record<`reward_${RewardStepName}`, ComponentType> = {
  reward_iosMessage: IOSMessage,
  reward_chooseMoney: ChooseMoney,
  reward_inputMoney: InputMoney,
  reward_choosePayChannel: ChoosePayChannel,
  reward_chooseResult: ChooseResult,
  reward_bindPhone: BindPhone,
  reward_inputVerifyCode: InputVerifyCode,
  reward_paySuccess: PaySuccess,
  reward_payFail: PayFail,
};
