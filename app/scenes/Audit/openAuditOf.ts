import {open} from '@/app/router';

interface AuditedGroup {
  groupId: string;
  groupName?: string;
  groupType?: string;
}

/** Opens a group's audit page, or reloads it if it is open already. */
export const openAuditOf = ({groupId, groupName = '', groupType = ''}: AuditedGroup) =>
  open('AUDIT_HOME', {groupId, groupName, groupType, askedAt: Date.now(), type: 'pushOrPop'});
