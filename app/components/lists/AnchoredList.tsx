/** A list whose `maintainVisibleContentPosition` works on all platforms. */
export {FlatList as AnchoredList} from 'react-native';
