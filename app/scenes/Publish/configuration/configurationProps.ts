import type {HandlePublish} from '@/app/components/Input/RichTextInput/publishEditor';
import type {Injected} from '@/packages/common/Container';
import {updateFeedTags} from '@/packages/content/actions/feedAdministration';
import type {ActiveUserProvidedProps} from '@/packages/user/containers/ActiveUserContainer';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    ACTIVITY_CONFIGURATION: ConfigurationProps & {
      /** Without a type the user chooses one. */
      activityType?: {type?: string; label?: string};
    };
    NOTICE_CONFIGURATION: ConfigurationProps;
  }
}

export interface ConfigurationProps {
  /** The activity or notice is already shown on the whole platform. */
  isGlobal?: boolean;
  /** The groups that already show the activity or notice: see `contributionOf`. */
  ctrbTags?: string[];
  handlePublish?: HandlePublish;
  /**
   * Set for a published activity or notice: "submissionManager" changes only the groups that show `feedId`,
   * "editActivity" the article itself.
   */
  source?: string;
  feedId?: string;
  // Called after a "submissionManager" change. The page then shows no toast of its own and stays open.
  successCallback?: () => void;
  failCallback?: () => void;
}

export const injectedActions = {updateFeedTags};

export type ConfigurationProvidedProps = Injected<{}, typeof injectedActions> &
  Pick<ActiveUserProvidedProps, 'activeUserId' | 'havePostActivityIntoAllPagePerm'>;
