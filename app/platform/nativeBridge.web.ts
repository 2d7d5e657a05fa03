type Listening = {addListener(event: string, listener: (data: any) => void): unknown};

/** A browser has modules only when what it runs in brings them, before the page starts. */
export const nativeModules: Record<string, any> = (globalThis as any).nativeModuleProxy ?? {};

/** They tell of their events themselves. */
export const eventsOf = (module: Listening): Listening => module;
