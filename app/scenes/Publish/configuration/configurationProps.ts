import type {HandlePublish} from '@/app/components/Input/RichTextInput/publishEditor';
import type {InjectedViewProps} from '@/packages/common/Container';
import {updateFeedTags} from '@/packages/content/actions/feedAdministration';
import type {ActiveUserProvidedProps} from '@/packages/user/containers/ActiveUserContainer';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    ACTIVITY_CONFIGURATION: ConfigurationProps & {
      /** The type of the activity. If it is missing, the user chooses one. */
      activityType?: {type?: string; label?: string};
    };
    NOTICE_CONFIGURATION: ConfigurationProps;
  }
}

export interface ConfigurationProps {
  /** The activity or notice is already shown on the whole platform. */
  isGlobal?: boolean;
  /** The groups that already show the activity or notice: see `parseContribution`. */
  ctrbTags?: string[];
  handlePublish?: HandlePublish;
  /**
   * Set if the activity or notice is already published. With "submissionManager" the page only changes the groups that
   * show `feedId`; with "editActivity" `handlePublish` also publishes the edited text.
   */
  source?: string;
  feedId?: string;
  // Called after a change with `source` "submissionManager". Without these callbacks the page shows a toast, and closes
  // after a success.
  successCallback?: () => void;
  failCallback?: () => void;
}

export const injectedActions = {updateFeedTags};

export type ConfigurationProvidedProps = InjectedViewProps<{}, typeof injectedActions> &
  Pick<ActiveUserProvidedProps, 'activeUserId' | 'havePostActivityIntoAllPagePerm'>;
