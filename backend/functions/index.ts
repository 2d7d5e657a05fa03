import type {ServedFunctions} from '@/packages/common/contract';
import {applicationFunctions} from './application';
import {findPageFunctions} from './findPage';
import type {Handlers} from './handlers';
import {messagingFunctions} from './messaging';
import {userFunctions} from './users';

/** A served function without a handler doesn't compile. */
export const functions: Handlers<ServedFunctions> = {
  ...applicationFunctions,
  ...userFunctions,
  ...messagingFunctions,
  ...findPageFunctions,
};
