export interface RealtimeSettings {
  appId: string;
  appKey: string;
  masterKey?: string;
  serverURL?: string;
}

let kept: RealtimeSettings | undefined;

/** The backend application to which messaging connects. */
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

export const initRealTime = (settings: RealtimeSettings) => RestServerConfig.initServer(settings);
