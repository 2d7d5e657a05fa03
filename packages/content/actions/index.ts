import './preload';

export * from './activityInfos';
export * from './commentLists';
export * from './comments';
export * from './corpusActions';
export * from './feedFavourites';
export * from './feedGifts';
export * from './feedLists';
export * from './feedReading';
export * from './feedRecords';
export * from './groupActions';
export * from './socialStatuses';
