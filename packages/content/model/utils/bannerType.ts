/** The places where banners are shown. */
export const BannerType = {
  HOME: 'home',
  SCHOOL_SQUARE: 'schoolSquare',
  SCHOOL_SUBSITE: 'schoolSubsite',
} as const;
