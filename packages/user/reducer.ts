// the reducer works through the installed service, which installs itself
import './service';

export {reducer} from './reducers/account';
