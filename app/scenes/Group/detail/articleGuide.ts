import {showGuidance} from '@/app/components/overlays/DialogManager';

/** Shows managers of a group once what a long press on an article does. */
export function showArticleGuide(isShowed: boolean, hide: (params: {onSuccess: () => void}) => unknown) {
  if (isShowed) return;
  hide({onSuccess: () => {}});
  showGuidance({
    guidanceText: '长按文章可推荐文章或移出文章',
    nextText: '我知道了',
    imageType: 'GUIDANCE_ARTICLE',
  });
}
