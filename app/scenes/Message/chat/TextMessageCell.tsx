import {StyleSheet, Text, View} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import {redirect} from '@/app/services/LinkRouter';
import {partsOf} from '@/app/services/linkedParts';
import {bubble, type CellProps, isOwn, MessageCell} from './MessageCell';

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
