import {updateSocialStatusMetadata} from '../actions/marks';
import {groupPageActions} from './groupPageActions';

export const corpusPageActions = {...groupPageActions, updateSocialStatusMetadata};
