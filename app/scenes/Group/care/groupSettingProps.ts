import type {SceneProps} from '@/app/router';
import {getCreateColumnTag} from '@/app/services/config';
import type {Injected} from '@/packages/common/Container';
import type {GroupGiven} from '@/packages/content/containers/GroupContainer';

export const injectedProps = {
  /** Offered as tags of a column. */
  tagList: getCreateColumnTag,
};

/** What the settings of a group know and do. */
export type GroupSettingProps = GroupGiven & SceneProps['GROUP_SETTING_VIEW'] & Injected<typeof injectedProps>;
