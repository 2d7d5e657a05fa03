interface AuditCenterEntryProps {
  groupId: string;
  groupName?: string;
  groupType?: string;
  /** Articles that wait. */
  count: number;
}

export function AuditCenterEntry(_props: AuditCenterEntryProps) {
  return null;
}
