import * as actions from './actions/userActions';
import * as apis from './api/socialApis';
import * as containers from './containers/serviceContainers';
import {coreService} from './coreService';

/** The complete user service: `coreService`, to which this file adds the actions, backend calls and containers. */
export const serviceWEXA = Object.assign(coreService, {actions, apis, ...containers});
