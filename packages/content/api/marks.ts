import {cloudCall} from '@/packages/common/cloud/calls';

export const updateSocialStatusMetadata = cloudCall('wexaUpdateSocialStatusMetadata');
