/** Every action around groups and their people; containers bind them whole. */
export * from './contributions';
export * from './groupApprovals';
export * from './groupFollows';
export * from './groupLists';
export * from './homeworkSubmits';
export * from './recommendations';
