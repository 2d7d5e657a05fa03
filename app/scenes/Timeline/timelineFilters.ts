import type {DropChoice} from '@/app/components/menus/DropMenu';
import type {TimelineFilter} from '@/packages/common/contract/timelines';

export interface FilterChoice extends DropChoice {
  type: TimelineFilter;
}

/** The filters of the timeline. The first one is the default. */
export const TimelineFilters: readonly FilterChoice[] = [
  {type: 'all', text: '全部关注'},
  {type: 'column', text: '仅关注的专栏', customAnalPayload: {event: '动态-筛选器-点击仅关注的专栏'}},
  {type: 'user', text: '仅关注的人', customAnalPayload: {event: '动态-筛选器-点击仅关注的人'}},
];
