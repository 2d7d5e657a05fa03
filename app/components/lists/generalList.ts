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

/** `Added` is the type of the props that `listConfig` adds to those of the container. */
export interface GeneralListProps<C extends AnyContainer, Added extends object = {}> {
  /** The page's title. If it changes, the list is mounted anew and loads its rows again. */
  title: string;
  /** A container from `packages/` that loads the rows and selects them from the store. */
  Container: C;
  /** The props of the container and of its `PageContent`. */
  listConfig: OwnPropsOf<C> &
    InjectionProps &
    Partial<PageContentProps<ViewPropsOf<C> & Added>> & {
      navConfig?: NavBarProps;
      /** The component that shows the rows, instead of `PageContent`. */
      component?: ComponentType<any>;
    };
  /** Called when the page opens, to show a guide. */
  guidance?: () => void;
}

/** Opens a page that shows nothing but a list. */
export const openList = <C extends AnyContainer, Added extends object = {}>(
  props: GeneralListProps<C, NoInfer<Added>>,
) => open('GENERAL_LIST_VIEW', props);
