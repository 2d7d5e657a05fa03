import {library} from '@/packages/common/cloud/library';
import type {SessionFields} from '../records/Session';

/** The parameters of the cloud functions for live sessions. */
export interface SessionParams {
  target?: string;
  activeUser?: string;
  conversationId?: string;
  sessionId?: string;
  balanceType?: unknown;
  whiteboardId?: string;
  userId?: string;
}

/** `status` 0 means that the backend has refused the request. */
export interface SessionAnswer extends Partial<SessionFields> {
  session?: SessionFields;
  result?: SessionFields;
}

const call =
  (name: string) =>
  async (params: SessionParams = {}): Promise<SessionAnswer> =>
    ((await (await library()).Cloud.run(name, params as object)) ?? {}) as SessionAnswer;

export const sessionCalls = {
  createSession: call('createSession'),
  cancelSession: call('cancelSession'),
  rejectSession: call('rejectSession'),
  acceptSession: call('acceptSession'),
  closeSession: call('closeSession'),
  closeSessionRequest: call('closeSessionRequest'),
  closeSessionReject: call('closeSessionReject'),
  closeSessionCancel: call('closeSessionCancel'),
  querySession: call('querySession'),
  queryActiveSession: call('queryActiveSession'),
  saveWhiteBoardInSession: call('saveWhiteBoardInSession'),
};
