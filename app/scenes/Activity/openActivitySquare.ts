import {open} from '@/app/router';

/** All contests that one can write for. */
export const openActivitySquare = () =>
  open('ACTIVITY_SPECIAL_BANNER', {title: '活动广场', groupType: 'activity', dataType: 'activityList'});
