import {useEffect} from 'react';
import {IllustrationRewardSuccess} from '@/app/img';
import {getRewardSuccessCallback} from '../PayActions';
import {StepCard} from './StepCard';

export function PaySuccess() {
  useEffect(() => getRewardSuccessCallback()?.(), []);
  return <StepCard picture={IllustrationRewardSuccess} text={'作者已收到你的赞赏了哦\n感谢你的鼓励~'} />;
}
