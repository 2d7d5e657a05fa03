import {requireSelf} from '../context';
import type {Handlers} from './handlers';

export const messagingFunctions = {
  /** A device belongs to the last who signed in on it, and everybody keeps his last device only. */
  wexaUpdateDeviceToken({userId, devicesToken, installationId, devicesType}, context) {
    requireSelf(context, userId);
    const {db} = context;
    for (const match of [{userId}, {devicesToken}, {installationId}]) db.removeAll('DevicesToken', match);
    db.create('DevicesToken', {devicesToken, installationId, devicesType, userId});
    return {};
  },
} satisfies Handlers;
