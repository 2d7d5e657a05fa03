import {open} from '@/app/router';
import type {ProfileProps} from './profileProps';

/** Opens the lists of the users and columns that a user follows. */
export const handleFollowee = ({userId, activeUserId}: ProfileProps) =>
  open('MY_TIME_LINE', {title: '关注', userId, activeUserId});

/** Opens the list of the followers of a user. */
export const handleFollower = ({userId = ''}: ProfileProps) =>
  open('FOCUS_LIST', {
    focusType: 'myFollowers',
    title: '粉丝',
    userId,
    from: {source: 'userDetail', subSource: 'follower', objectId: userId},
  });
