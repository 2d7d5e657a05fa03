import {IllustrationRewardFail} from '@/app/img';
import {showRewardStep} from '../rewardSteps';
import {StepButton, StepCard} from './StepCard';

export const PayFail = () => (
  <StepCard
    picture={IllustrationRewardFail}
    text="支付没有成功哦"
    button={<StepButton label="重新支付" onPress={() => showRewardStep('choosePayChannel')} />}
  />
);
