import type {ImageSourcePropType} from 'react-native';
import {GuideCard} from '@/app/components/overlays/guidance/cards';
import {popIfShowing, useScene} from '@/app/router';
import {CardPage} from './CardPage';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    GUIDANCE: GuidanceSceneProps;
  }
}

interface GuidanceSceneProps {
  guidanceText?: string;
  imgSource?: ImageSourcePropType;
  nextText?: string;
  title?: string;
  showActivity?: 'showActivity' | (string & {});
  /** Replaces the button's default action, which closes the card. `sureBtn` has to close the card itself. */
  sureBtn?: () => void;
}

export default function GuidanceScene(props: GuidanceSceneProps) {
  const {guidanceText, imgSource, nextText, title, showActivity, sureBtn} = props;
  const {id} = useScene();
  const close = () => popIfShowing(id);
  const layout = showActivity === 'showActivity' ? 'activity' : title ? 'titled' : 'plain';
  return (
    <CardPage onClose={close}>
      <GuideCard
        layout={layout}
        picture={imgSource}
        title={title}
        text={guidanceText}
        nextText={nextText}
        onPress={sureBtn ?? close}
      />
    </CardPage>
  );
}
