import './preload';

export * from './activityInfos';
export * from './feedFavourites';
export * from './feedGifts';
export * from './feedLists';
export * from './feedReading';
export * from './feedRecords';
export * from './groupApprovals';
export * from './groupFollows';
export * from './socialStatuses';
