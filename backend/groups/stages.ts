import type {Education} from '@/packages/common/contract/education';

export const STAGES = ['初中', '高中'] as const;

/** Returns the stage (初中 or 高中) of a year like 初一. `grade` can also be the stage itself. */
export const stageOf = (grade = ''): Education['period'] => STAGES.find(([sign]) => grade.startsWith(sign));
