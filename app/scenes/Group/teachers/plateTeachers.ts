import {open} from '@/app/router';
import {runCloudFunc} from '@/app/services/cloud';
import type {ParamsFor} from '@/packages/common/cloud/run';
import {array, count, type Kinds, need, number, object, text, words} from '@/packages/common/kinds';

export interface PlateTeacher {
  objectId?: string;
  nickname: string;
  avatar?: string;
  gender?: number;
  detail: {desc: string};
}

const teacher: Kinds<PlateTeacher> = {
  objectId: text,
  nickname: words,
  avatar: text,
  gender: number,
  detail: object<PlateTeacher['detail']>({desc: words}),
};
const answered = object<{datas: PlateTeacher[]; totalCnt: number}>({
  datas: array(object<PlateTeacher>(teacher)),
  totalCnt: count,
});

/**
 * For a plate of teachers the backend answers those whom it recommends. Nothing of them is stored: the content action of
 * this name would take them for columns.
 */
export const fetchHotGroupsByType = async (params: ParamsFor<'wexaFetchHotGroupsByType'>) =>
  need(answered, await runCloudFunc('wexaFetchHotGroupsByType', params));

export const teachersOf = (groupId: string) => ({groupType: 'interest', dataSource: 'plate', tag: groupId}) as const;

export const openTeacher = ({objectId: userId}: PlateTeacher, from?: unknown) => {
  if (userId) open('PERSONAL_PROFILE', {userId, from});
};
