import {useState} from 'react';
import {View} from 'react-native';
import {RichTextView} from '@/app/components/RichTextView';
import {formatHtml} from '@/app/services/HtmlTextUtils';

interface DailyRichTextCardProps {
  /** HTML. */
  info?: string;
  /** Far from the screen only its room is kept: each of these is a web page. */
  isAway?: boolean;
}

export function DailyRichTextCard({info = '', isAway}: DailyRichTextCardProps) {
  const [height, setHeight] = useState(50);
  return isAway ? <View style={{height}} /> : <Passage info={info} height={height} onHeight={setHeight} />;
}

interface PassageProps {
  info: string;
  height: number;
  onHeight: (height: number) => void;
}

function Passage({info, height, onHeight}: PassageProps) {
  // it comes back as high as it was
  const [webViewHeight] = useState(height);
  return (
    // under another page it has no height, in a browser
    <View onLayout={({nativeEvent: {layout}}) => layout.height && onHeight(layout.height)}>
      <RichTextView content={formatHtml(info)} webViewHeight={webViewHeight} />
    </View>
  );
}
