export {feedTransformer} from './feed/saved';
export {groupTransformer} from './group/saved';
