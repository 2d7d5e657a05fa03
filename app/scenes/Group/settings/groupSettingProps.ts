import type {SceneProps} from '@/app/router';
import {getCreateColumnTag} from '@/app/services/config';
import type {InjectedViewProps} from '@/packages/common/Container';
import type {GroupProvidedProps} from '@/packages/content/containers/GroupContainer';

export const injectedProps = {
  /** The plates that a column can choose, each with its tags. */
  tagList: getCreateColumnTag,
};

export type GroupSettingProps = GroupProvidedProps &
  SceneProps['GROUP_SETTING_VIEW'] &
  InjectedViewProps<typeof injectedProps>;
