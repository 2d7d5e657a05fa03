import type {RawGroup} from './groupShapes';

/** Activities: groups that collect articles until a day. */
export interface ActivityFunctions {
  /** Those that run. */
  wexaFetchActivityList: {params: {}; answer: {plateList: {groupId: string}[]; groupList: RawGroup[]}};
}
