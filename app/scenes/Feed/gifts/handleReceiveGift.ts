import {open} from '@/app/router';
import {ScoreTypes} from './ScoreTypes';

interface Notice {
  giftType?: string;
  senderId?: string;
  senderNickname?: string;
}

/** Shows the gift that a notice is about. */
export function handleReceiveGift({giftType, senderId, senderNickname}: Notice) {
  const gift = ScoreTypes.find(({type}) => type === giftType);
  if (gift) open('FEED_RECEIVE_GIFT', {gift, senderId, senderNickname});
}
