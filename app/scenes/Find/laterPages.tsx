import type {ComponentType, Ref} from 'react';
import {EmptyView} from '@/app/components/lists/EmptyView';
import type {FindTabHandle} from './findTabs';

/** Holds the place of a tab's page that comes later, with its final props. */
const later =
  <P extends object>(): ComponentType<P> =>
  () => <EmptyView desc="敬请期待" />;

interface FindTabProps {
  tabLabel: string;
  activeUserId?: string;
  ref?: Ref<FindTabHandle>;
}

export const TimelineHomeView = later<FindTabProps & {onReadFollowFeed: () => void}>();

export const PlateWrapper = later<{
  groupId: string;
  groupUserId: string;
  hasBanner?: boolean;
  isTeacherPlate?: boolean;
  /** Which of its lists the page opens on: 0 is "精华", 1 "最新". */
  getDefaultIndex: () => 0 | 1;
}>();
export const CampusSquare = later();
export const ActivitySquareContainer = later<{title: string; dataType: string; groupType: string}>();
export const WebTab = later<{url: string}>();
