import type {ListPropsOf} from '@/app/components/lists/pageConfig';
import {passThrough} from '@/app/components/lists/passThrough';
import {ListViewLocations} from '@/app/constants/listLocations';
import type {HomeworkSubmitContainer} from '@/packages/content/containers/HomeworkSubmitContainer';

export type HandInListProps = ListPropsOf<typeof HomeworkSubmitContainer, 'from' | 'group' | 'isHaveCorpus'>;

/** Settings of the lists from which a user hands in an article. */
export const handInListConfig = {
  listPropName: 'datas',
  location: ListViewLocations.SUBMIT_CLASS_WORK,
  hideSeperator: true,
  empty: {emptyType: 'EMPTY_CONTRIBUTE', desc: '暂时还没有内容'},
  listCellOpers: passThrough('submitHomeworkToCorpus', 'submitHomeworkToClassSite'),
  listCellProps: passThrough('from', 'groupId', 'group', 'isHaveCorpus'),
} as const;

/** The placeholder of the search field above one of the user's lists. */
export const searchHint = (list: string) => `在我的${list.replace(/^我的/, '')}中搜索`;
