import {picture} from '@/app/img/picture';

interface Art {
  image: ReturnType<typeof picture>;
  width: number;
  height: number;
  marginTop: number;
  /** The picture moves from its resting position to these values and back. `turn` is in degrees. */
  motion: {translateX?: number; translateY?: number; turn?: number; scale?: number};
}

interface GuidePage {
  image: ReturnType<typeof picture>;
  text: ReturnType<typeof picture>;
  art: Art;
}

export const guidePages: GuidePage[] = [
  {
    image: picture(require('./img/1_img.png')),
    text: picture(require('./img/1_text.png')),
    art: {
      image: picture(require('./img/1_img_center.png')),
      width: 145,
      height: 145,
      marginTop: 58,
      motion: {translateY: -8, turn: -4},
    },
  },
  {
    image: picture(require('./img/2_img.png')),
    text: picture(require('./img/2_text.png')),
    art: {
      image: picture(require('./img/2_img_center.png')),
      width: 221,
      height: 55.25,
      marginTop: -70,
      motion: {translateY: -10},
    },
  },
  {
    image: picture(require('./img/3_img.png')),
    text: picture(require('./img/3_text.png')),
    art: {
      image: picture(require('./img/3_img_center.png')),
      width: 247,
      height: 61.75,
      marginTop: -40,
      motion: {scale: 1.08},
    },
  },
];
