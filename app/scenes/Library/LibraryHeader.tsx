import {Image, StyleSheet, View} from 'react-native';
import {lowAndroid, NAV_BAR_HEIGHT, NAV_BAR_PADDING_TOP} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ReturnBlack} from '@/app/img';
import {pop} from '@/app/router';
import {DropdownMenu} from './DropdownMenu';
import {LibrarySearchInput} from './LibrarySearchInput';
import {LibrarySearchKinds, type SearchKind} from './libraryOptions';

interface LibraryHeaderProps {
  searchType: SearchKind;
  switchSearchType: (searchType: SearchKind) => void;
  handleChangeSearchKey: (text: string, cleared?: boolean) => void;
  handleInputSearch: (text: string, isEmpty: boolean) => void;
}

const kinds = LibrarySearchKinds.map(({type}) => type);

/** Searches articles by title or author. */
export const LibraryHeader = (props: LibraryHeaderProps) => (
  <View style={styles.bar}>
    <TouchButton changeOpacity accessibilityLabel="返回" onPress={() => pop()} style={styles.back}>
      <Image source={ReturnBlack} style={styles.arrow} />
    </TouchButton>
    <View style={styles.box}>
      <DropdownMenu<SearchKind>
        showArrow
        options={kinds}
        getText={index => LibrarySearchKinds[index].name}
        onSelect={props.switchSearchType}
        style={styles.kind}
        textStyle={styles.kindText}
        dropdownTextStyle={styles.kindText}
      />
      <View style={styles.line} />
      <LibrarySearchInput
        placeholder={props.searchType === 'title' ? '输入标题关键字搜索文章' : '输入作者名搜索文章'}
        onChangeText={props.handleChangeSearchKey}
        onSubmitEditing={props.handleInputSearch}
      />
    </View>
  </View>
);

const styles = StyleSheet.create({
  bar: {
    zIndex: 1,
    height: NAV_BAR_HEIGHT,
    paddingTop: lowAndroid ? 0 : NAV_BAR_PADDING_TOP,
    paddingRight: 15,
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: Colors.white,
    boxShadow: '0 1px 4px rgba(0, 0, 0, 0.1)',
  },
  back: {width: 40, height: 44, justifyContent: 'center', paddingLeft: 15},
  arrow: {width: 9.5, height: 17},
  box: {
    flex: 1,
    height: 29,
    flexDirection: 'row',
    alignItems: 'center',
    borderWidth: 1,
    borderColor: Colors.greyEB,
    borderRadius: 4,
    backgroundColor: Colors.bgF2,
  },
  kind: {width: 61, height: 28, justifyContent: 'center'},
  kindText: {fontSize: Sizes.font13},
  line: {width: 1, height: 15, backgroundColor: Colors.greyD9},
});
