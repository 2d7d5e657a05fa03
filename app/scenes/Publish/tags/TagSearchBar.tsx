import {Image, StyleSheet, Text, TextInput, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {fieldStyles} from '@/app/components/form/fieldStyles';
import {Colors, Sizes} from '@/app/constants/Theme';
import {Search} from '@/app/img';
import {hideKeyboard} from '@/app/platform/keyboard';

interface TagSearchBarProps {
  changeKeyword: (text: string) => void;
  onSubmitEditing: () => void;
}

export const TagSearchBar = ({changeKeyword, onSubmitEditing}: TagSearchBarProps) => (
  <View style={styles.bar}>
    <View style={styles.caption}>
      <Divider style={styles.line} />
      <Text style={styles.captionText}>投稿标签 (让更多人看到你的文章)</Text>
      <Divider style={styles.line} />
    </View>
    <View style={searchFieldStyles.box}>
      <Image source={Search} />
      <TextInput
        autoFocus
        placeholder="搜索更多标签"
        placeholderTextColor={Colors.textB4}
        returnKeyType="search"
        clearButtonMode="while-editing"
        underlineColorAndroid="transparent"
        onChangeText={changeKeyword}
        onSubmitEditing={() => {
          hideKeyboard();
          onSubmitEditing();
        }}
        style={[fieldStyles.text, styles.input]}
      />
    </View>
  </View>
);

/** Style of a search field, or of a button that looks like one. */
export const searchFieldStyles = StyleSheet.create({
  box: {
    minHeight: 38,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 12,
    borderRadius: 19,
    backgroundColor: Colors.bgColorF4,
  },
});

const styles = StyleSheet.create({
  bar: {gap: 12, paddingHorizontal: 15, paddingTop: 14, paddingBottom: 8},
  caption: {flexDirection: 'row', alignItems: 'center', gap: 10},
  line: {flex: 1},
  captionText: {fontSize: Sizes.font12, color: Colors.text75},
  input: {minHeight: 38, paddingHorizontal: 0, fontSize: Sizes.font15},
});
