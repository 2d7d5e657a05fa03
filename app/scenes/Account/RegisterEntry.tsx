import {RegisterContainer} from '@/packages/user/containers/RegisterContainer';
import {injectedActions, injectedProps, RegisterView} from './RegisterView';

const RegisterEntry = () => (
  <RegisterContainer component={RegisterView} injectedActions={injectedActions} injectedProps={injectedProps} />
);
export default RegisterEntry;
