import {type StyleProp, Text, type TextStyle} from 'react-native';
import {redirect} from '@/app/services/LinkRouter';
import {splitAtUrls} from '@/app/services/splitAtUrls';

interface WordsWithLinksProps {
  text: string;
  linkStyle: StyleProp<TextStyle>;
}

/** Shows a text whose web addresses are links. Render it inside a `Text`. */
export const WordsWithLinks = ({text, linkStyle}: WordsWithLinksProps) =>
  splitAtUrls(text).map((part, index) =>
    part.isAddress ? (
      <Text key={index} style={linkStyle} onPress={() => redirect(part.text)} accessibilityRole="link">
        {part.text}
      </Text>
    ) : (
      part.text
    ),
  );
