import type {ImageSourcePropType} from 'react-native';
import type {AnalyticsPayload} from '@/app/components/TouchButton';
import {
  DetailDog,
  DetailFlower,
  DetailHeart,
  DetailReward,
  GiftDog,
  GiftFlower,
  GiftHeart,
  SuccessDog,
  SuccessFlower,
  SuccessHeart,
} from '@/app/img';
import type {Gift} from '@/packages/common/contract/feedShapes';
import {GIFTS} from '@/packages/common/contract/feeds';

/** A gift for an article. Three kinds cost points; "reward" is a tip in money. */
export interface ScoreType {
  type: Gift | 'reward';
  name: string;
  /** Price in points. */
  point: number;
  /** Text for the rise of the article's like degree, such as " +5". */
  addLike: string | 0;
  unit: string;
  icon: ImageSourcePropType;
  bigIcon: ImageSourcePropType | '';
  successIcon: ImageSourcePropType | '';
  customAnalPayload: AnalyticsPayload;
}

const kinds: Record<ScoreType['type'], Omit<ScoreType, 'type'>> = {
  heart: {
    ...GIFTS.heart,
    addLike: ` +${GIFTS.heart.point}`,
    unit: '颗',
    icon: DetailHeart,
    bigIcon: GiftHeart,
    successIcon: SuccessHeart,
    customAnalPayload: {code: 60205, event: '文章详情-点击小心心'},
  },
  flower: {
    ...GIFTS.flower,
    addLike: ` +${GIFTS.flower.point}`,
    unit: '朵',
    icon: DetailFlower,
    bigIcon: GiftFlower,
    successIcon: SuccessFlower,
    customAnalPayload: {code: 60206, event: '文章详情-点击小花花'},
  },
  dog: {
    ...GIFTS.dog,
    addLike: ` +${GIFTS.dog.point}`,
    unit: '只',
    icon: DetailDog,
    bigIcon: GiftDog,
    successIcon: SuccessDog,
    customAnalPayload: {code: 60208, event: '文章详情-点击柯基'},
  },
  reward: {
    name: '赞赏',
    point: 0,
    addLike: 0,
    unit: '份',
    icon: DetailReward,
    bigIcon: '',
    successIcon: '',
    customAnalPayload: {code: 60208, event: '文章详情-点击赞赏'},
  },
};

/** All gifts that readers can give to an article. */
export const ScoreTypes: readonly ScoreType[] = (Object.keys(kinds) as ScoreType['type'][]).map(type => ({
  type,
  ...kinds[type],
}));
