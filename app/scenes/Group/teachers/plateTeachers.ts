import {open} from '@/app/router';
import {runCloudFunc} from '@/app/services/cloud';
import type {ParamsFor} from '@/packages/common/cloud/run';
import {array, count, number, object, parseRequired, type Schemas, text, textOrEmpty} from '@/packages/common/schemas';

export interface PlateTeacher {
  objectId?: string;
  nickname: string;
  avatar?: string;
  gender?: number;
  detail: {desc: string};
}

const teacher: Schemas<PlateTeacher> = {
  objectId: text,
  nickname: textOrEmpty,
  avatar: text,
  gender: number,
  detail: object<PlateTeacher['detail']>({desc: textOrEmpty}),
};
const answered = object<{datas: PlateTeacher[]; totalCnt: number}>({
  datas: array(object<PlateTeacher>(teacher)),
  totalCnt: count,
});

/**
 * For a teacher plate, the backend returns teachers instead of columns. They aren't stored: the action of the same name
 * in `packages/content` would store them as columns.
 */
export const fetchHotGroupsByType = async (params: ParamsFor<'wexaFetchHotGroupsByType'>) =>
  parseRequired(answered, await runCloudFunc('wexaFetchHotGroupsByType', params));

export const teacherParams = (groupId: string) => ({groupType: 'interest', dataSource: 'plate', tag: groupId}) as const;

export const openTeacher = ({objectId: userId}: PlateTeacher, from?: unknown) => {
  if (userId) open('PERSONAL_PROFILE', {userId, from});
};
