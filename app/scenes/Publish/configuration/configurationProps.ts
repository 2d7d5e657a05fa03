import type {HandlePublish} from '@/app/components/Input/RichTextInput/publishEditor';
import type {Injected} from '@/packages/common/Container';
import {updateFeedTags} from '@/packages/content/actions/feedAdministration';
import type {ActiveUserGiven} from '@/packages/user/containers/ActiveUserContainer';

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
  /** Shown on the whole platform already. */
  isGlobal?: boolean;
  /** Where it is shown already. */
  ctrbTags?: string[];
  handlePublish?: HandlePublish;
  /** For something published: "submissionManager" changes where `feedId` shows, "editActivity" its text. */
  source?: string;
  feedId?: string;
  // These replace what the page does after such a change.
  successCallback?: () => void;
  failCallback?: () => void;
}

export const injectedActions = {updateFeedTags};

export type ConfigurationGiven = Injected<{}, typeof injectedActions> &
  Pick<ActiveUserGiven, 'activeUserId' | 'havePostActivityIntoAllPagePerm'>;
