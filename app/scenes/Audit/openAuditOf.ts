import {open} from '@/app/router';

interface AuditedGroup {
  groupId: string;
  groupName?: string;
  groupType?: string;
}

/** Shows what waits in a group now, also where its audit is open already. */
export const openAuditOf = ({groupId, groupName = '', groupType = ''}: AuditedGroup) =>
  open('AUDIT_HOME', {groupId, groupName, groupType, askedAt: Date.now(), type: 'pushOrPop'});
