import type {ComponentType} from 'react';

const registered = new Map<string, ComponentType<any>>();

/** Registers the content of a guide card that this folder can't import. It receives `GuidanceContentProps`. */
export const registerGuidance = (guidanceType: string, component: ComponentType<any>) =>
  void registered.set(guidanceType, component);

export const guidanceContentOf = (guidanceType: string) => registered.get(guidanceType);

/** Whether the card is a step of tipping an author. These cards have their own close button. */
export const isReward = (guidanceType = '') => guidanceType.includes('reward_');

export const hasGuidanceContent = (guidanceType = '') => !isReward(guidanceType) || registered.has(guidanceType);
