import type {ComponentType} from 'react';

const registered = new Map<string, ComponentType<any>>();

/** The root hands in what a higher room draws for a guide card; it gets `GuidanceContentProps`. */
export const registerGuidance = (guidanceType: string, component: ComponentType<any>) =>
  void registered.set(guidanceType, component);

export const registeredGuidance = (guidanceType: string) => registered.get(guidanceType);

/** The steps of tipping, which bring their own close control. */
export const isReward = (guidanceType = '') => guidanceType.includes('reward_');

export const canShow = (guidanceType = '') => !isReward(guidanceType) || registered.has(guidanceType);
