export interface RealtimeSettings {
  appId: string;
  appKey: string;
  masterKey?: string;
  /** Address of the backend application. */
  serverURL?: string;
}

let kept: RealtimeSettings | undefined;

/** Of which backend application the messages are. */
export const RestServerConfig = {
  initServer(config: RealtimeSettings) {
    kept = config;
  },
  getConfig: () => kept,
  getHeader: (asMaster?: boolean) => ({
    'Content-Type': 'application/json',
    'X-LC-Id': kept?.appId,
    'X-LC-Key': asMaster ? kept?.masterKey : kept?.appKey,
  }),
};

/** Says which backend application the line leads to. */
export const initRealTime = (settings: RealtimeSettings) => RestServerConfig.initServer(settings);
