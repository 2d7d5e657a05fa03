import {CloudError} from '../errors';
import type {ServiceRoutes} from './routes';

interface BatchRequest {
  method: string;
  path: string;
  body?: unknown;
  params?: Record<string, unknown>;
}

export const serviceRoutes = {
  /** Several requests in one, each of which succeeds or fails separately. */
  async 'POST /batch'({body, handleRequest}) {
    const answers: unknown[] = [];
    for (const {method, path, body: sent, params} of body.requests as BatchRequest[]) {
      try {
        answers.push({success: await handleRequest({method, path, query: params, body: sent})});
      } catch (error) {
        if (!(error instanceof CloudError)) throw error;
        answers.push({error: {code: error.code, error: error.message}});
      }
    }
    return answers;
  },

  'GET /date': () => ({__type: 'Date', iso: new Date().toISOString()}),

  /** Stores nothing: `GET /control/calls` returns the statistics that clients have sent. */
  'POST /stats/open/collect': () => ({}),
} satisfies ServiceRoutes;
