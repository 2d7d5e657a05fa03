import type {Education} from '@/packages/common/contract/education';

export const STAGES = ['初中', '高中'] as const;

/** The stage of a grade, which can be the stage itself or a year like 初一. */
export const stageOf = (grade = ''): Education['period'] => STAGES.find(([sign]) => grade.startsWith(sign));
