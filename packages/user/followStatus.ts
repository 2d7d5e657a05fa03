/** How the active user stands to another user or a group. */
export const followStatusEnum = {
  FOLLOWED: 'followed',
  BEFOLLOWED: 'beFollowed',
  FOLLOWEDEACH: 'followedEach',
  NOFOLLOWRELATION: 'noFollowRelation',
} as const;

export type FollowStatus = (typeof followStatusEnum)[keyof typeof followStatusEnum];
