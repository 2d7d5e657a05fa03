// the reducer needs an installed service, and importing `coreService` installs the default one
import './coreService';

export {reducer} from './reducers/account';
