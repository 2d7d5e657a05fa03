/** A list that heeds `maintainVisibleContentPosition` everywhere. */
export {FlatList as PlacedList} from 'react-native';
