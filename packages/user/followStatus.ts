/** `FOLLOWED`: the active user follows the user or group. `BEFOLLOWED`: the user follows the active user. */
export const followStatusEnum = {
  FOLLOWED: 'followed',
  BEFOLLOWED: 'beFollowed',
  FOLLOWEDEACH: 'followedEach',
  NOFOLLOWRELATION: 'noFollowRelation',
} as const;

export type FollowStatus = (typeof followStatusEnum)[keyof typeof followStatusEnum];

const {FOLLOWED, BEFOLLOWED, FOLLOWEDEACH, NOFOLLOWRELATION} = followStatusEnum;

const afterFollowing: Partial<Record<FollowStatus, FollowStatus>> = {
  [NOFOLLOWRELATION]: FOLLOWED,
  [BEFOLLOWED]: FOLLOWEDEACH,
};

export const statusAfterFollowing = (old?: FollowStatus): FollowStatus =>
  old ? (afterFollowing[old] ?? old) : FOLLOWED;

export const isNotFollowing = (status?: FollowStatus) => status !== FOLLOWED && status !== FOLLOWEDEACH;
