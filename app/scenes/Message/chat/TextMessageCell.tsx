import {StyleSheet, Text, View} from 'react-native';
import {WordsWithLinks} from '@/app/components/WordsWithLinks';
import {Colors, Sizes} from '@/app/constants/Theme';
import {bubbleStyles, type CellProps, isOwn, MessageCell} from './MessageCell';

export function TextMessageCell(props: CellProps) {
  const {text = ''} = props.message;
  const own = isOwn(props);
  return (
    <MessageCell {...props}>
      <View style={[bubbleStyles.ground, own ? bubbleStyles.own : bubbleStyles.other, styles.bubble]}>
        <Text style={[styles.text, own && styles.ownText]}>
          <WordsWithLinks text={text} linkStyle={styles.address} />
        </Text>
      </View>
    </MessageCell>
  );
}

const styles = StyleSheet.create({
  bubble: {minHeight: 36, justifyContent: 'center', paddingHorizontal: 11, paddingVertical: 7},
  text: {fontSize: Sizes.font14, lineHeight: 21, color: Colors.text21},
  ownText: {color: Colors.white},
  address: {textDecorationLine: 'underline'},
});
