import {open} from '@/app/router';
import {type AtGuideType, markAtGuideSeen} from './AtGuide';
import type {AtMentionInputHandle} from './AtMentionInput';

/** Lets the writer choose whom the text shall name. The field has the focus again when that is done. */
export function openAtPicker(field: AtMentionInputHandle | null, guideType?: AtGuideType) {
  if (!field) return;
  if (guideType) markAtGuideSeen(guideType);
  field.textInput?.blur();
  field.isChooseAt = true;
  open('CHOOSE_AT_VIEW', {
    idList: field.atUserActiveList.map(({id}) => id),
    chooseAtCallback: field.handleChooseAtCallback,
  });
}
