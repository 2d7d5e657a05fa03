import './preload';

export * from './activityInfos';
export * from './commentLists';
export * from './comments';
export * from './corpusActions';
export * from './feedAdministration';
export * from './feedFavourites';
export * from './feedGifts';
export * from './feedLists';
export * from './feedReactions';
export * from './feedReading';
export * from './feedRecords';
export * from './groupActions';
export * from './marks';
export * from './socialStatuses';
