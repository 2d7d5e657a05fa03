import type {ServedFunctions} from '@/packages/common/contract';
import {accountFunctions} from './accounts';
import {applicationFunctions} from './application';
import {campusFunctions} from './campuses';
import {commentFunctions} from './comments';
import {educationFunctions} from './education';
import {feedCareFunctions} from './feedCare';
import {feedListFunctions} from './feedLists';
import {feedReactionFunctions} from './feedReactions';
import {feedReadingFunctions} from './feedReading';
import {findPageFunctions} from './findPage';
import {followFunctions} from './follows';
import {groupFunctions} from './groups';
import type {Handlers} from './handlers';
import {inviteFunctions} from './invites';
import {messagingFunctions} from './messaging';
import {pointFunctions} from './points';
import {profileFunctions} from './profiles';
import {publishingFunctions} from './publishing';
import {userFunctions} from './users';
import {walletFunctions} from './wallet';

/** A served function without a handler doesn't compile. */
export const functions: Handlers<ServedFunctions> = {
  ...applicationFunctions,
  ...userFunctions,
  ...accountFunctions,
  ...profileFunctions,
  ...educationFunctions,
  ...followFunctions,
  ...pointFunctions,
  ...inviteFunctions,
  ...walletFunctions,
  ...messagingFunctions,
  ...findPageFunctions,
  ...commentFunctions,
  ...feedReadingFunctions,
  ...feedReactionFunctions,
  ...feedListFunctions,
  ...feedCareFunctions,
  ...publishingFunctions,
  ...campusFunctions,
  ...groupFunctions,
};
