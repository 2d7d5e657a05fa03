import type {ComponentType} from 'react';
import {EmptyView} from '@/app/components/lists/EmptyView';

/** Holds the place of a tab's page that comes later, with its final props. */
const later =
  <P extends object>(): ComponentType<P> =>
  () => <EmptyView desc="敬请期待" />;

export const PlateWrapper = later<{
  groupId: string;
  groupUserId: string;
  hasBanner?: boolean;
  isTeacherPlate?: boolean;
  /** Which of its lists the page opens on: 0 is "精华", 1 "最新". */
  getDefaultIndex: () => 0 | 1;
}>();
