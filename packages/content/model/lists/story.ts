import type {ActionPayloads, ActionType} from '@/packages/common/actions';
import type {RootState} from '@/packages/common/state';
import {reducer as user} from '@/packages/user/reducer';
import {commentReducer as comment} from '../comment/reducer';
import {corpusReducer as corpus} from '../corpus/reducer';
import {feedReducer as feed} from '../feed/reducer';
import {groupReducer as group} from '../group/reducer';
import {sysBroadReducer as sysBroad} from '../sysBroad/reducer';
import {timelineReducer as timeline} from '../timeline/reducer';
import {contentListReducer as contentList} from './contentList/reducer';
import {feedListReducer as feedList} from './feedList/reducer';

const slices = {user, feed, feedList, contentList, comment, corpus, timeline, sysBroad, group};

/** For tests: the real slices, told one thing after the other. */
export function story() {
  let state = {} as RootState;
  const tell = <T extends ActionType>(type: T, payload: ActionPayloads[T]): RootState => {
    const next = Object.entries(slices).map(([key, reduce]) => [
      key,
      (reduce as any)(state[key as keyof RootState], {type, payload}),
    ]);
    state = Object.fromEntries(next);
    return state;
  };
  tell('WEXA_APP_RESET', {});
  return {tell, state: () => state};
}
