import {PLATE} from '@/app/constants/GroupTypes';

const ofPlate = [
  '文章主题适合版块，可惜质量还差一点儿。',
  '主题与质量都不太符合版块要求。',
  '这是一篇好文章，只是在对的时间选择了错的标签。',
];
const ofColumn = [
  '主题和专栏不符合，这么好的文章我只好忍痛拒绝……',
  '你可能对这个专栏有什么误解，这不是它的风格哦。',
  '文章还需精益求精，继续加油，我很看好你呦！',
  '这还不是我心中的五星文章，不要怪我太傲娇，高标准、严要求，只是为了呈现完美的专栏！',
];

/** Suggested reasons for rejecting an article. */
export const getPlatePlaceHolder = (groupType?: string) => (groupType === PLATE ? ofPlate : ofColumn);
