import type {MessagingFunctions} from '@/packages/common/contract/messaging';
import {requireSelf} from '../context';
import type {Handlers} from './handlers';

export const messagingFunctions: Handlers<MessagingFunctions> = {
  /** A device belongs to the last who signed in on it, and everybody keeps his last device only. */
  wexaUpdateDeviceToken({userId, devicesToken, installationId, devicesType}, context) {
    requireSelf(context, userId);
    const {db} = context;
    const others = [
      ...db.find('DevicesToken', {userId}),
      ...db.find('DevicesToken', {devicesToken}),
      ...db.find('DevicesToken', {installationId}),
    ];
    for (const {objectId} of others) db.remove('DevicesToken', objectId);
    db.create('DevicesToken', {devicesToken, installationId, devicesType, userId});
    return {};
  },
};
