import {errorText} from '@/packages/common/outcome';

const NO_NETWORK = -1;

/** What the payer is told of a call that failed. */
export const reasonOf = (error: any, otherwise: string) =>
  error?.code === NO_NETWORK ? '网络错误' : (errorText(error) ?? otherwise);
