import {StyleSheet} from 'react-native';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {type Attribution, calcuStatFromParam} from '@/app/constants/attribution';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DefaultPhoto} from '@/app/img';
import {smallImage} from '@/app/services/imageAddresses';
import type {DailyCard} from '@/packages/common/contract/daily';

/** The props of a card: its entry in the issue, and the id. */
export type CardProps<Type extends DailyCard['type']> = Omit<Extract<DailyCard, {type: Type}>, 'type'> & {
  dailyId: string;
};

/** Tells analytics that a page was opened from this issue of the daily report. */
export const getStatFromParams = (dailyId: string): Attribution => ({
  source: 'dailyReport',
  subSource: '',
  objectId: dailyId,
});

/** The attribution code for a page that is opened from a card; `kind` is the kind of that page, such as "feed". */
export const dailyAttributionCode = (kind: string, dailyId: string) =>
  calcuStatFromParam(kind, getStatFromParams(dailyId));

export const followEvent = {event: '日报-点击关注', code: 10601};

const COVER_WIDTH = PAGE_WIDTH - 30;

export const coverSource = (url?: string, height = 159) =>
  url ? {uri: smallImage(url, COVER_WIDTH, height)} : DefaultPhoto;

export const cardStyles = StyleSheet.create({
  card: {padding: 15, backgroundColor: Colors.white},
  cover: {width: COVER_WIDTH, height: (COVER_WIDTH * 159) / 345},
  title: {marginTop: 12, fontSize: Sizes.font17, lineHeight: 24, fontWeight: 'bold', color: Colors.mainTextColor},
  text: {marginTop: 8, fontSize: Sizes.font15, lineHeight: 24, color: Colors.text60},
  box: {
    padding: 12,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: Colors.blueD5,
    borderRadius: 4,
    backgroundColor: Colors.blueF5,
  },
  boxText: {fontSize: Sizes.font14, lineHeight: 22, color: Colors.text60},
  link: {color: Colors.textBB9},
});
