import {open} from '@/app/router';

export const openActivitySquare = () =>
  open('ACTIVITY_SPECIAL_BANNER', {title: '活动广场', groupType: 'activity', dataType: 'activityList'});
