import type {NavBarProps} from '@/app/components/NavBar';
import {scene} from '@/app/router/sceneTable';

/** The group that receives the articles. */
interface Site {
  id?: string;
  subType?: string;
  approveFlag?: boolean;
}

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    /** The user's public articles, to contribute them to a group. The group's page passes all its props. */
    GROUP_CONTRIBUTE_VIEW: {
      title?: string;
      /** Overrides props of the navigation bar. */
      navBarConfig?: NavBarProps;
      site?: Site;
      /** The group that receives the articles, unless `site` has an id. */
      groupId?: string;
      groupType?: string;
      activeUserId?: string;
      isGroupAdmin?: boolean;
      /** The plates that accept articles without review. */
      autoContributionPlateIds?: readonly string[];
      /** Placeholder of the search field. */
      searchPayload?: string;
      /** "activitySite" closes the page after a contribution and explains the next steps. */
      showAlertType?: string;
      operationType?: string;
    };
    /** Searches the user's articles: the public ones, or with `searchType` "classSite" those to hand in as homework. */
    GROUP_SEARCH_CONTRIBUTE_VIEW: {
      site?: Site;
      isGroupAdmin?: boolean;
      destination?: {groupId?: string};
      approveFlag?: boolean;
      feedOwner?: {userId?: string};
      activeUserId?: string;
      /** Called when the page has closed. */
      onLeave?: () => void;
      searchType?: 'classSite';
      /** The name of the homework list, for the search placeholder. */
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
