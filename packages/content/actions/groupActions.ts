/** All actions on groups and their members, which containers bind as one set. */

export * from './activities';
export * from './activityFeeds';
export * from './contributions';
export * from './groupApprovals';
export * from './groupFollows';
export * from './groupInvites';
export * from './groupLists';
export * from './groupMaking';
export * from './groupMembers';
export * from './groupNotices';
export * from './groupPeopleLists';
export * from './groupRoles';
export * from './groupStars';
export * from './homeworkSubmits';
export * from './recommendations';
export * from './schoolPages';
