import {showToast} from '@/app/components/overlays/Toast';
import {open, type SceneProps} from '@/app/router';
import {formatHtml} from '@/app/services/HtmlTextUtils';

type Editing = SceneProps['PUBLISH_ARTICLE'];

interface Text {
  id?: string;
  title?: string;
  content?: string;
  cover?: string;
  wordCount?: number;
  tags?: string[];
}

interface Published extends Text, Pick<Editing, 'category' | 'subCategory' | 'isGlobal' | 'privacy' | 'ctrbTags'> {
  /** What its editor wrote and didn't publish. */
  draft?: Text;
  creator?: Editing['feedCreator'];
  creatorDetail?: object;
}

/** Goes on with the unsent version where there is one. */
export function editPublished({draft, ...feed}: Published, given: Editing & {type?: 'replace'} = {}) {
  const own = draft?.id ? draft : undefined;
  const content = own?.content || feed.content;
  // an empty page would be saved over a text that hasn't come
  if (!content) return showToast({text: '网络错误'});
  open('PUBLISH_ARTICLE', {
    isDraft: Boolean(own),
    category: feed.category,
    subCategory: feed.subCategory,
    isGlobal: feed.isGlobal,
    feedId: feed.id,
    isLocalFeed: !own,
    articleId: own?.id,
    operType: 'update',
    privacy: feed.privacy || false,
    defaultCover: {url: own?.cover || feed.cover},
    defaultTitle: own?.title || feed.title,
    defaultContent: formatHtml(content),
    defaultWordCount: own?.wordCount || feed.wordCount,
    feedCreator: feed.creator,
    feedCreatorDetail: feed.creatorDetail,
    tags: own?.tags || feed.tags || [],
    ctrbTags: feed.ctrbTags || [],
    ...given,
  });
}
