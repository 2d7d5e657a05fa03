import {useEffect, useRef, useState} from 'react';
import type {Attribution} from '@/app/constants/attribution';
import {WebView, type WebViewHandle} from '@/app/platform/WebView';
import {open} from '@/app/router';
import {readEscaped} from '@/app/services/HtmlTextUtils';
import {redirect} from '@/app/services/LinkRouter';
import {richTextPage} from '@/app/webpages/richText';
import {PAGE_WIDTH} from './pageMetrics';
import {picturesToView, withOuterBlanks} from './richText';

interface RichTextViewProps {
  /** HTML from `formatHtml`. */
  content?: string;
  /** A heading; for the type "bannerDetail" alone. */
  title?: string;
  type?: string;
  /** Another article gets a page of its own. */
  feedId?: string;
  articleId?: string;
  /** An "activity" keeps its page, whatever it shows. */
  activityType?: string;
  /** Where those come from who follow a link of the text. */
  statFrom?: Attribution;
  /** Of the page with its own edges, 20 points on either side. */
  width?: number;
  /** The height at first and at least. */
  webViewHeight?: number;
}

/** Shows what somebody wrote, as high as it is; the screen around it scrolls. */
export function RichTextView(props: RichTextViewProps) {
  const {content = '', title, type, feedId = '', articleId = '', activityType, statFrom, webViewHeight = 200} = props;
  const page = useRef<WebViewHandle>(null);
  const [height, setHeight] = useState(webViewHeight);
  const html = readEscaped(withOuterBlanks(content));
  const heading = type === 'bannerDetail' ? title : undefined;

  const show = () => page.current?.call('appendContent', ...(heading ? [heading, html] : [html]));
  // biome-ignore lint/correctness/useExhaustiveDependencies: what the page shows
  useEffect(() => show(), [heading, html]);

  const onMessage = (text: string) => {
    if (text.startsWith('CONTENT')) show();
    else if (text.startsWith('HEIGHT')) {
      const reported = Number.parseFloat(text.slice(text.lastIndexOf('_') + 1));
      if (content && reported) setHeight(Math.max(reported, webViewHeight));
    } else if (text.startsWith('ImageView')) {
      open('FULL_IMAGE_VIEWER', picturesToView(html, text.slice('ImageView_'.length)));
    } else if (text.startsWith('URL:')) redirect(text.slice('URL:'.length), '', false, statFrom);
  };

  return (
    <WebView
      key={activityType === 'activity' ? activityType : `${feedId}_${articleId}`}
      ref={page}
      html={richTextPage}
      onMessage={onMessage}
      width={props.width ?? PAGE_WIDTH}
      height={height}
    />
  );
}
