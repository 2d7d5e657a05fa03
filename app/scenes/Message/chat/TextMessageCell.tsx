import {StyleSheet, Text, View} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import {urlRegExp} from '@/app/services/CommonUtils';
import {redirect} from '@/app/services/LinkRouter';
import {bubble, type CellProps, isOwn, MessageCell} from './MessageCell';

interface Part {
  text: string;
  isAddress?: boolean;
}

/** A text with the web addresses in it apart. */
export function partsOf(text: string): Part[] {
  const parts: Part[] = [];
  let end = 0;
  for (const {0: address, index} of text.matchAll(urlRegExp())) {
    if (index > end) parts.push({text: text.slice(end, index)});
    parts.push({text: address, isAddress: true});
    end = index + address.length;
  }
  return [...parts, {text: text.slice(end)}];
}

export function TextMessageCell(props: CellProps) {
  const {text = ''} = props.message;
  const own = isOwn(props);
  return (
    <MessageCell {...props}>
      <View style={[bubble.ground, own ? bubble.own : bubble.other, styles.bubble]}>
        <Text style={[styles.text, own && styles.ownText]}>
          {partsOf(text).map((part, index) =>
            part.isAddress ? (
              <Text key={index} style={styles.address} onPress={() => redirect(part.text)} accessibilityRole="link">
                {part.text}
              </Text>
            ) : (
              part.text
            ),
          )}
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
