import * as actions from './actions/userActions';
import * as apis from './api/socialApis';
import * as containers from './containers/serviceContainers';
import {coreService} from './coreService';

export const serviceWEXA = Object.assign(coreService, {actions, apis, ...containers});
