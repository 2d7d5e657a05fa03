import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import type {Banner} from '@/packages/common/contract/shapes';

declare module '../database' {
  interface Tables {
    /** Counts aren't stored: `rawGroup` counts what there is. */
    Group: {
      subType: GroupSubType;
      name: string;
      desc: string;
      status?: string;
      tags: string[];
      coverImage?: string;
      backgroundCover?: string;
      bannerImg?: string;
      /** The group's own account. */
      abstUser: string;
      creator: string;
      /** For plates: of teachers, and taking articles unreviewed. */
      isTeacherPlate?: boolean;
      takesUnreviewed?: boolean;
      /** For plates: holds what was first published elsewhere, and has no page of its own. */
      isForReprints?: boolean;
      /** For plates: the picture beside its recommendations. */
      iconName?: string;
      /** The column for help and feedback. */
      isFeedbackColumn?: boolean;
      /** For columns: their plate. */
      relativePlate?: string;
      preferAuditTime?: string;
      /** Takes its articles from the plate alone. */
      columnType?: 'plateRelative';
      // For classes and schools; `campus` is the school's name.
      campus?: string;
      schoolCode?: string;
      grade?: string;
      classNo?: string;
      inviteCode?: string;
      siteStarMem?: string;
      // For activities.
      activityType?: 'activity_contributions' | 'leaving_message';
      startTime?: string;
      endTime?: string;
      /** It ended early, with its text; this is when it would have. */
      stopped?: {endTime?: string};
    };
    /** The owner is an admin too. */
    GroupMember: {
      group: string;
      user: string;
      isOwner: boolean;
      isAdmin: boolean;
      isEditor: boolean;
      penName?: string;
    };
    /** Teachers that a school presents. */
    TeacherRecommendation: {group: string; user: string; intro: string};
    GroupNotice: {group: string; title: string; content: string; creator: string};
    GroupFollow: {group: string; user: string};
    /** Groups on top of somebody's list. */
    GroupPin: {group: string; user: string};
    Banner: Banner & {useType: 'plate' | 'schoolSquare' | 'schoolSubsite' | 'home'; group?: string; order: number};
  }
}
