import {byName} from '@/app/components/lists/byName';
import type {ListOf} from '@/app/components/lists/pageConfig';
import {ListViewLocations} from '@/app/constants/listLocations';
import type {HomeworkSubmitContainer} from '@/packages/content/containers/HomeworkSubmitContainer';

export type HandInList = ListOf<typeof HomeworkSubmitContainer, 'from' | 'group' | 'isHaveCorpus'>;

/** The lists from which one hands something in. */
export const handInList = {
  listPropName: 'datas',
  location: ListViewLocations.SUBMIT_CLASS_WORK,
  hideSeperator: true,
  empty: {emptyType: 'EMPTY_CONTRIBUTE', desc: '暂时还没有内容'},
  listCellOpers: byName('submitHomeworkToCorpus', 'submitHomeworkToClassSite'),
  listCellProps: byName('from', 'groupId', 'group', 'isHaveCorpus'),
} as const;

/** Invites to search one of one's own lists, by its name. */
export const searchHint = (list: string) => `在我的${list.replace(/^我的/, '')}中搜索`;
