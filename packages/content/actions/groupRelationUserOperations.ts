/** The `operationType` values of `operationGroupRelationUsers`. */
export const GroupRelationUserOperations = {
  removeMember: 'removeMember',
  removeEditorPermission: 'removeEditorPermission',
  removeAdminPermisson: 'removeAdminPermisson',
  addGroupMember: 'addGroupMember',
  addGroupAdminPermission: 'addGroupAdminPermission',
  addGroupEditorPermission: 'addGroupEditorPermission',
  removeMemberFollow: 'removeMemberFollow',
} as const;

export type GroupRelationUserOperation = keyof typeof GroupRelationUserOperations;
