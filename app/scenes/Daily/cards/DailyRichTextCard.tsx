import {useState} from 'react';
import {View} from 'react-native';
import {RichTextView} from '@/app/components/RichTextView';
import {formatHtml} from '@/app/services/HtmlTextUtils';

interface DailyRichTextCardProps {
  /** HTML. */
  info?: string;
  /** The card is far from the visible part: an empty area of the same height replaces its web view. */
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
  // begins with the last known height, so that nothing moves when the web view returns
  const [webViewHeight] = useState(height);
  return (
    // in a browser the height is 0 while another page covers this one
    <View onLayout={({nativeEvent: {layout}}) => layout.height && onHeight(layout.height)}>
      <RichTextView content={formatHtml(info)} webViewHeight={webViewHeight} />
    </View>
  );
}
