import {useEffect, useRef, useState} from 'react';
import type {Attribution} from '@/app/constants/attribution';
import {WebView, type WebViewHandle} from '@/app/platform/WebView';
import {open} from '@/app/router';
import {unescapeBackslashes} from '@/app/services/HtmlTextUtils';
import {redirect} from '@/app/services/LinkRouter';
import {richTextPage} from '@/app/webpages/richText';
import {PAGE_WIDTH} from './pageMetrics';
import {keepOuterSpaces, picturesToView} from './richText';

interface RichTextViewProps {
  /** HTML from `formatHtml`. */
  content?: string;
  /** A heading, shown only if `type` is "bannerDetail". */
  title?: string;
  type?: string;
  /** A new `feedId` or `articleId` reloads the web view. */
  feedId?: string;
  articleId?: string;
  /** With "activity", a new `feedId` or `articleId` doesn't reload the web view. */
  activityType?: string;
  /** The origin that is reported when the user follows a link in the text. */
  statFrom?: Attribution;
  /** The width of the web view. The text inside has a margin of 20 points on each side. */
  width?: number;
  /** The initial and the minimum height. */
  webViewHeight?: number;
}

/** Shows a text in a web view that is as high as the text, so that the page around it scrolls. */
export function RichTextView(props: RichTextViewProps) {
  const {content = '', title, type, feedId = '', articleId = '', activityType, statFrom, webViewHeight = 200} = props;
  const page = useRef<WebViewHandle>(null);
  const [height, setHeight] = useState(webViewHeight);
  const html = unescapeBackslashes(keepOuterSpaces(content));
  const heading = type === 'bannerDetail' ? title : undefined;

  const show = () => page.current?.call('appendContent', ...(heading ? [heading, html] : [html]));
  // biome-ignore lint/correctness/useExhaustiveDependencies: `show` sends only these two values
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
