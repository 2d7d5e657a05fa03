/** Every action around groups and their people; containers bind them whole. */
export * from './contributions';
export * from './groupApprovals';
export * from './groupFollows';
export * from './groupInvites';
export * from './groupLists';
export * from './groupMaking';
export * from './groupMembers';
export * from './groupPeopleLists';
export * from './groupRoles';
export * from './homeworkSubmits';
export * from './recommendations';
