import * as ImageAssets from '@/app/img';
import type {EditorRole} from '@/packages/common/contract/shapes';
import {getOwnValue} from '@/packages/common/getOwnValue';
import type {Identity} from './identities';

export const Teacher = ImageAssets.IdentityTeacher;
export const Student = ImageAssets.IdentityNormal;
export const Guest = ImageAssets.IdentityGuest;
export const OneStar = ImageAssets.IdentityOnestarEdit;
export const TwoStar = ImageAssets.IdentityTwostarEdit;
export const ThreeStar = ImageAssets.IdentityThreestarEdit;
export const FourStar = ImageAssets.IdentityFourstarEdit;
export const FiveStar = ImageAssets.IdentityFivestarEdit;
export const CertifiedTeacher = ImageAssets.TeacherOfficial;
export const Admin = ImageAssets.IdentityAdministrator;

type Badge = typeof Teacher;

const editorRoles: Record<Exclude<EditorRole, 'Level0'> | 'certifiedTeacher', Badge> = {
  Level1: OneStar,
  Level2: TwoStar,
  Level3: ThreeStar,
  Level4: FourStar,
  Level5: FiveStar,
  certifiedTeacher: CertifiedTeacher,
  SuperAdmin: Admin,
};

const userTypes: Record<Identity, Badge> = {teacher: Teacher, normal: Student, parent: Guest, other: Guest};

/** Returns the badge picture of an editor role, or of a certified teacher. */
export const getEditorRoleProps = (role?: string) => getOwnValue(editorRoles, role);

/** Returns the badge picture of a user type, or of an editor role. */
export const getUserTypeProps = (type?: string) => getOwnValue(userTypes, type) ?? getEditorRoleProps(type);
