import type {ComponentType} from 'react';
import {open} from '@/app/router';
import type {AnyContainer, Injecting, OwnOf, ShownIn} from '@/packages/common/Container';
import type {NavBarProps} from '../NavBar';
import type {PageContentProps} from './pageConfig';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    GENERAL_LIST_VIEW: GeneralListProps<any, any>;
  }
}

/** `Beside` is what the opener hands on to the cells, or injects, beside what the container gives. */
export interface GeneralListProps<C extends AnyContainer, Beside extends object = {}> {
  /** Also names the list: another title gets a list of its own. */
  title: string;
  /** Of the data packages: loads the rows and selects them. */
  Container: C;
  /** What the container gets. */
  listConfig: OwnOf<C> &
    Injecting &
    Partial<PageContentProps<ShownIn<C> & Beside>> & {
      navConfig?: NavBarProps;
      /** In place of the plain `PageContent`. */
      component?: ComponentType<any>;
    };
  /** Called once, to show a guide. */
  guidance?: () => void;
}

/** Opens the page of all plain lists. */
export const openList = <C extends AnyContainer, Beside extends object = {}>(
  props: GeneralListProps<C, NoInfer<Beside>>,
) => open('GENERAL_LIST_VIEW', props);
