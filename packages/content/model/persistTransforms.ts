export {feedTransformer} from './feed/persistTransform';
export {groupTransformer} from './group/persistTransform';
