import type {NavBarProps} from '@/app/components/NavBar';
import {scene} from '@/app/router/sceneTable';

/** Where the articles go. */
interface Site {
  id?: string;
  subType?: string;
  approveFlag?: boolean;
}

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    /** One's own public articles, to bring one into a group. Its page hands on all its props. */
    GROUP_CONTRIBUTE_VIEW: {
      title?: string;
      /** Laid over the bar at the top. */
      navBarConfig?: NavBarProps;
      site?: Site;
      /** Where they go unless `site` says so. */
      groupId?: string;
      groupType?: string;
      activeUserId?: string;
      isGroupAdmin?: boolean;
      /** The plates that take articles unreviewed. */
      autoContributionPlateIds?: readonly string[];
      /** Stands in the search entry. */
      searchPayload?: string;
      /** "activitySite" closes the page after a contribution, and tells how it goes on. */
      showAlertType?: string;
      operationType?: string;
    };
    /** The search among them; with "classSite" among what can be handed in as homework. */
    GROUP_SEARCH_CONTRIBUTE_VIEW: {
      site?: Site;
      isGroupAdmin?: boolean;
      destination?: {groupId?: string};
      approveFlag?: boolean;
      feedOwner?: {userId?: string};
      activeUserId?: string;
      /** Runs when the page has closed. */
      onLeave?: () => void;
      searchType?: 'classSite';
      /** What the list of homework is called. */
      feedType?: string;
      dataType?: 'publicFeed' | 'privacyFeed' | 'homeworkFeed';
      groupId?: string;
      group?: object;
      isHaveCorpus?: boolean;
    };
  }
}

export const ContributeScenes = [
  scene('GROUP_CONTRIBUTE_VIEW', () => import('./GroupContributeView')),
  scene('GROUP_SEARCH_CONTRIBUTE_VIEW', () => import('./GroupSearchContributeView')),
];
