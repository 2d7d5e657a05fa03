import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import type {Banner} from '@/packages/common/contract/shapes';

declare module '../database' {
  interface Tables {
    /** Counts aren't stored: `rawGroup` computes them. */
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
      /** For plates: meant for teachers, and listed apart from the plates for students. */
      isTeacherPlate?: boolean;
      /** For plates: contributed articles appear at once, without approval. */
      takesUnreviewed?: boolean;
      /** For plates: contains reprints, and has no tab on the find page. */
      isForReprints?: boolean;
      /** For plates: the icon beside their recommendations. */
      iconName?: string;
      isFeedbackColumn?: boolean;
      /** For columns: the id of their plate. Missing or "-1" for a column without a plate. */
      relativePlate?: string;
      preferAuditTime?: string;
      /** The column's page never offers to contribute: its articles come from its plate. */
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
      /** Set when the activity ended early because its text was deleted. `endTime` is the planned end. */
      stopped?: {endTime?: string};
    };
    /** The owner has `isAdmin`, too. */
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
    GroupPin: {group: string; user: string};
    Banner: Banner & {useType: 'plate' | 'schoolSquare' | 'schoolSubsite' | 'home'; group?: string; order: number};
  }
}
