// the reducer works through the installed service, which installs itself
import './coreService';

export {reducer} from './reducers/account';
