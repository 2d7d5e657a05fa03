import {action} from '@/packages/common/actions';
import {runCloudFunc} from '@/packages/common/cloud/run';
import {parse, rowsOf, texts} from '@/packages/common/schemas';
import {registerPreload} from '@/packages/user/actions/preload';
import {plates} from '../api/activities';
import {Group} from '../model/records/group/Group';

const FOLLOWED_COLUMNS = {groupType: 'interest', count: 1000} as const;

registerPreload('fetchFollowedGroupIdsByType', {
  needsUser: true,
  load: async userId =>
    parse(texts, await runCloudFunc('wexaFetchFollowedGroupIdsByType', {...FOLLOWED_COLUMNS, userId})),
  actions: (groupIds, userId) => [
    action('ADD_INTO_GROUP_ID_LIST', {
      groupIds,
      listPropName: 'userGroupRelation',
      middlePath: ['user', userId, 'followed', FOLLOWED_COLUMNS.groupType],
    }),
  ],
});

declare module '@/packages/common/actions' {
  interface ActionPayloads {
    SET_RECOMMEND_PLATES: {plateType: 'activity'; plateList: {groupId: string}[]};
  }
}

registerPreload('fetchActivityList', {
  load: () => runCloudFunc('wexaFetchActivityList', {}),
  actions: ({plateList, groupList}) => [
    action('SET_RECOMMEND_PLATES', {plateType: 'activity', plateList: parse(plates, plateList)}),
    action('ADD_GROUP_INFOS', {groupInfos: rowsOf(groupList ?? []).map(Group.fromCloudFuncResult)}),
  ],
});
