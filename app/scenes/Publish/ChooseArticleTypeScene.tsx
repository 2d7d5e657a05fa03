import {type ChooseArticleTypeProps, ChooseArticleTypeView} from '@/app/components/overlays/ChooseArticleTypeView';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    CHOOSE_ARTICLE_TYPE: ChooseArticleTypeProps;
  }
}

export default ChooseArticleTypeView;
