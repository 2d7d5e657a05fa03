import type {ViewStyle} from 'react-native';
import {showGuidance} from '@/app/components/overlays/DialogManager';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';

const boxes = {
  iosMessage: {height: 272},
  chooseMoney: {height: 303},
  inputMoney: {height: 283},
  choosePayChannel: {height: 331, width: PAGE_WIDTH, borderRadius: 0},
  chooseResult: {height: 273},
  bindPhone: {height: 272},
  inputVerifyCode: {height: 306},
  paySuccess: {height: 301},
  payFail: {height: 337},
} satisfies Record<string, ViewStyle>;

export type RewardStepName = keyof typeof boxes;

export const rewardStepNames = Object.keys(boxes) as RewardStepName[];

/** Shows a payment step in place of the one before. */
export const showRewardStep = (step: RewardStepName) =>
  showGuidance({
    guidanceType: `reward_${step}`,
    modelStyle: boxes[step],
    ...(step === 'choosePayChannel' && {position: 'bottom'}),
  });
