import {updateSocialStatusMetadata} from '../actions/marks';
import {groupPageActions} from './groupPageActions';

/** What the pages of a class's homework can do with it. */
export const corpusPageActions = {...groupPageActions, updateSocialStatusMetadata};
