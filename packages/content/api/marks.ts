import {createCloudCall} from '@/packages/common/cloud/calls';

export const updateSocialStatusMetadata = createCloudCall('wexaUpdateSocialStatusMetadata');
