import {calling} from '@/packages/common/cloud/calls';
import {flag, take, text} from '@/packages/common/kinds';

/** The addresses under which a page of ours, or any web page, is shared. */
export const fetchTransformShareParams = calling('wexaFetchTransformShareParams', answer => ({
  shareUrl: text.read(answer.shareUrl),
  externalUrl: text.read(answer.externalUrl),
  weappUrl: text.read(answer.weappUrl),
  shareViaWeapp: take(flag, answer.shareViaWeapp),
}));
