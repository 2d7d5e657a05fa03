import {open} from '@/app/router';
import {type AtGuideType, markAtGuideSeen} from './AtGuide';
import type {AtMentionInputHandle} from './AtMentionInput';

/** Lets the user choose whom to mention. Afterwards the field gets the focus back. */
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
