import {createCloudCall} from '@/packages/common/cloud/calls';
import {flag, parse, text} from '@/packages/common/schemas';

/** The URLs for sharing a page of the app or any other web page. */
export const fetchTransformShareParams = createCloudCall('wexaFetchTransformShareParams', answer => ({
  shareUrl: text.read(answer.shareUrl),
  externalUrl: text.read(answer.externalUrl),
  weappUrl: text.read(answer.weappUrl),
  shareViaWeapp: parse(flag, answer.shareViaWeapp),
}));
