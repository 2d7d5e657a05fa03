import type {ImageSourcePropType} from 'react-native';
import {Colors} from '@/app/constants/Theme';
import {
  HomeAfternoon,
  HomeBgAfternoon,
  HomeBgDeepnight,
  HomeBgMorning,
  HomeBgNight,
  HomeDeepnight,
  HomeMorning,
  HomeNight,
} from '@/app/img';

// Ids of the periods of the day, not hours: `periodOfDay` says when each period begins.
export const MORNING = 1;
export const AFTERNOON = 2;
export const NIGHT = 3;
export const LATE_NIGHT = 4;

interface Look {
  welcomeText: string;
  scoreRankingBgColor: string;
  dailyBgImage: ImageSourcePropType;
  communityBgImage: ImageSourcePropType;
}

const looks: Record<number, Look> = {
  [MORNING]: {
    welcomeText: '早上好！',
    scoreRankingBgColor: Colors.yellowF8,
    dailyBgImage: HomeBgMorning,
    communityBgImage: HomeMorning,
  },
  [AFTERNOON]: {
    welcomeText: '下午好！',
    scoreRankingBgColor: Colors.yellowF8,
    dailyBgImage: HomeBgAfternoon,
    communityBgImage: HomeAfternoon,
  },
  [NIGHT]: {
    welcomeText: '晚上好！',
    scoreRankingBgColor: Colors.blueEC,
    dailyBgImage: HomeBgNight,
    communityBgImage: HomeNight,
  },
  [LATE_NIGHT]: {
    welcomeText: '夜深了别熬夜！',
    scoreRankingBgColor: Colors.blueEC,
    dailyBgImage: HomeBgDeepnight,
    communityBgImage: HomeDeepnight,
  },
};

function periodOfDay(): number {
  const hour = new Date().getHours();
  if (hour < 5) return LATE_NIGHT;
  if (hour < 13) return MORNING;
  return hour < 18 ? AFTERNOON : NIGHT;
}

export const getWelcomeText = () => looks[periodOfDay()].welcomeText;
export const getScoreRankingBgColor = () => ({backgroundColor: looks[periodOfDay()].scoreRankingBgColor});
export const getDailyBgImage = () => looks[periodOfDay()].dailyBgImage;
export const getCommunityBgImage = () => looks[periodOfDay()].communityBgImage;
