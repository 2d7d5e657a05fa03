import type {ComponentType} from 'react';
import {open} from '@/app/router';
import type {AnyContainer, InjectionProps, OwnPropsOf, ViewPropsOf} from '@/packages/common/Container';
import type {NavBarProps} from '../NavBar';
import type {PageContentProps} from './pageConfig';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    GENERAL_LIST_VIEW: GeneralListProps<any, any>;
  }
}

/** `Beside` is the type of the props that the opener adds to those of the container. */
export interface GeneralListProps<C extends AnyContainer, Beside extends object = {}> {
  /** Also identifies the list: another title shows a new list. */
  title: string;
  /** A container from `packages/` that loads the rows and selects them from the store. */
  Container: C;
  /** The props of the container and of its `PageContent`. */
  listConfig: OwnPropsOf<C> &
    InjectionProps &
    Partial<PageContentProps<ViewPropsOf<C> & Beside>> & {
      navConfig?: NavBarProps;
      /** Replaces `PageContent`. */
      component?: ComponentType<any>;
    };
  /** Called when the page opens, to show a guide. */
  guidance?: () => void;
}

/** Opens a page that shows nothing but a list. */
export const openList = <C extends AnyContainer, Beside extends object = {}>(
  props: GeneralListProps<C, NoInfer<Beside>>,
) => open('GENERAL_LIST_VIEW', props);
