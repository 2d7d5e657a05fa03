type Listening = {addListener(event: string, listener: (data: any) => void): unknown};

/** Browsers have no native modules, unless the app around the page provides them before the page starts. */
export const nativeModules: Record<string, any> = (globalThis as any).nativeModuleProxy ?? {};

/** In browsers, modules have an `addListener` of their own. */
export const eventEmitterOf = (module: Listening): Listening => module;
