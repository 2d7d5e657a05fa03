import * as ImageAssets from '@/app/img';

// Pictures for empty lists. Each list chooses one with `emptyType`, and sets its text with `desc`.

export const EMPTY_LIST = 'EMPTY_LIST';
export const EMPTY_CONTRIBUTE = 'EMPTY_CONTRIBUTE';
export const DEFAULT_NO_CONTENT = 'DEFAULT_NO_CONTENT';
export const EMPTY_COMMENT = 'EMPTY_COMMENT';
export const EMPTY_LAZY = 'EMPTY_LAZY';
export const EMPTY_COMMUNICATE = 'EMPTY_COMMUNICATE';
export const EMPTY_VERY_GOOD = 'EMPTY_VERY_GOOD';
export const EMPTY_NO_FOLLOW = 'EMPTY_NO_FOLLOW';
export const EMPTY_NO_CLASS = 'EMPTY_NO_CLASS';
export const EMPTY_NO_SCHOOL = 'EMPTY_NO_SCHOOL';
export const EMPTY_TIMELINE = 'EMPTY_TIMELINE';
export const EMPTY_NO_COMMUNICICATE = 'EMPTY_NO_COMMUNICICATE';
export const CONTRUBITE_SPECAIL_GROUP = 'CONTRUBITE_SPECAIL_GROUP';
export const DEFAULT_ADD_COLLECTIONS = 'DEFAULT_ADD_COLLECTIONS';
export const MILEAGE_EMPTY = 'MILEAGE_EMPTY';

const pictures = {
  [EMPTY_LIST]: ImageAssets.DefaultList,
  [EMPTY_CONTRIBUTE]: ImageAssets.DefaultOlderEmpty,
  [DEFAULT_NO_CONTENT]: ImageAssets.DefaultNoContent,
  [EMPTY_COMMENT]: ImageAssets.DefaultComment,
  [EMPTY_LAZY]: ImageAssets.DefaultLazyAdministrator,
  [EMPTY_COMMUNICATE]: ImageAssets.DefaultCollection,
  [EMPTY_VERY_GOOD]: ImageAssets.DefaultVeryGood,
  [EMPTY_NO_FOLLOW]: ImageAssets.DefaultNoFollow,
  [EMPTY_NO_CLASS]: ImageAssets.DefaultRadar,
  [EMPTY_NO_SCHOOL]: ImageAssets.MineSchoolPic,
  [EMPTY_TIMELINE]: ImageAssets.DefaultFindNoFollow,
  [EMPTY_NO_COMMUNICICATE]: ImageAssets.DefaultCommunicate,
  [CONTRUBITE_SPECAIL_GROUP]: ImageAssets.DefaultCollection,
  [DEFAULT_ADD_COLLECTIONS]: ImageAssets.DefaultAddCollections,
  [MILEAGE_EMPTY]: ImageAssets.MileageEmpty,
};

export type EmptyStateType = keyof typeof pictures;

export const emptyPicture = (type: string = EMPTY_LIST) =>
  pictures[type as EmptyStateType] ?? ImageAssets.DefaultCollection;
