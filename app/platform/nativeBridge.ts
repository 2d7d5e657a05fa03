import {DeviceEventEmitter, NativeEventEmitter, NativeModules} from 'react-native';
import {osName} from './os';

type Listening = {addListener(event: string, listener: (data: any) => void): unknown};

/** The modules of the native build, by name. */
export const nativeModules: Record<string, any> = NativeModules;

/** Where a module tells of its events. */
export const eventsOf = (module: any): Listening =>
  osName === 'ios' ? new NativeEventEmitter(module) : DeviceEventEmitter;
