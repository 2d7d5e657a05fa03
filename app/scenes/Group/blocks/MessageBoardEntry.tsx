import type {Attribution} from '@/app/constants/attribution';

interface MessageBoardEntryProps {
  msgNum?: number;
  parentInfo: {type: 'group'; id: string; subType?: string; name?: string};
  notifyPayload: {name?: string; groupId?: string; groupType?: string};
  backgroundColor?: string;
  discussionPlaceHolder?: string;
  isGroupAdmin?: boolean;
  activeUserId?: string;
  from?: Attribution;
  /** Sent at a press. */
  analPayload?: {enterComment?: {code: number; event: string}};
}

export function MessageBoardEntry(_props: MessageBoardEntryProps) {
  return null;
}
