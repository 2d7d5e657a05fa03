import {DeviceEventEmitter, NativeEventEmitter, NativeModules} from 'react-native';
import {osName} from './os';

type Listening = {addListener(event: string, listener: (data: any) => void): unknown};

export const nativeModules: Record<string, any> = NativeModules;

export const eventEmitterOf = (module: any): Listening =>
  osName === 'ios' ? new NativeEventEmitter(module) : DeviceEventEmitter;
