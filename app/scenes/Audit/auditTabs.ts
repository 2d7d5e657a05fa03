import {AuditCellTypes} from '@/app/cells/audit/auditTypes';
import type {ContributeAppliesProps} from '@/packages/content/containers/ContributeAppliesContainer';

const {approving, approved, rejected, recommended} = AuditCellTypes;

/** `key` and `loaded` name the fields of `initialTabState` that belong to the tab. */
export const AuditTabs = [
  {
    text: '待审核',
    type: approving,
    analPayload: {code: 70301, event: '校园笔记-待审核'},
    empty: '当前无待审核投稿作品',
    key: 'approvingKey',
    loaded: 'approvingLoaded',
  },
  {
    text: '已通过',
    type: approved,
    analPayload: {code: 70302, event: '校园笔记-已通过'},
    empty: '你还没审核过的作品哦',
    key: 'approvedKey',
    loaded: 'approvedLoaded',
  },
  {
    text: '已拒绝',
    type: rejected,
    analPayload: {code: 70303, event: '校园笔记-已拒绝'},
    empty: '目前你还没有拒绝任何作品',
    key: 'rejectedKey',
    loaded: 'rejectedLoaded',
  },
  {
    text: '已推荐',
    type: recommended,
    analPayload: {code: 70304, event: '校园笔记-已推荐'},
    empty: '你还没有推荐文章呦\n快去发现优质文章',
    key: 'recommendedKey',
    loaded: 'recommendedLoaded',
  },
] as const;

export type StarFilter = NonNullable<ContributeAppliesProps['filterBy']>;

export const AuditStarFilters: readonly {label: string; value: StarFilter}[] = [
  {label: '全部文章', value: 'all'},
  {label: ' 无点评', value: 'none'},
  {label: '1-3星文章', value: 'score3'},
  {label: '4星文章', value: 'score4'},
  {label: '5星文章', value: 'score5'},
];

const keyOf = (type: string) => `${type}${Date.now()}`;

/** The React keys of the lists, and which lists have been opened. A new key reloads a list. */
export const initialTabState = () => ({
  approvingKey: keyOf(approving),
  approvedKey: keyOf(approved),
  rejectedKey: keyOf(rejected),
  recommendedKey: keyOf(recommended),
  approvingLoaded: true,
  approvedLoaded: false,
  rejectedLoaded: false,
  recommendedLoaded: false,
});

/** Reloads the list of a tab that is opened again. */
export function refreshTab(lists: ReturnType<typeof initialTabState>, index: number): typeof lists {
  const {type, key, loaded} = AuditTabs[index];
  return {...lists, [key]: lists[loaded] ? keyOf(type) : lists[key], [loaded]: true};
}
