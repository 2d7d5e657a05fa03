import {calling} from '@/packages/common/cloud/calls';

export const updateSocialStatusMetadata = calling('wexaUpdateSocialStatusMetadata');
