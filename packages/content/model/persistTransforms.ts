export {feedTransformer} from './feed/onDevice';
export {groupTransformer} from './group/onDevice';
