import {calling} from './calls';

export const updateSocialStatusMetadata = calling('wexaUpdateSocialStatusMetadata');
