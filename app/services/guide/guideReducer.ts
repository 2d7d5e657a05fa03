import {Record as ImmutableRecord} from 'immutable';
import {createReducer, type Handlers} from '@/packages/common/actions';
import {fieldsOf, props} from '@/packages/common/fields';
import {anything, count, dictionary, flag, object, type Schema, texts, withDefault} from '@/packages/common/schemas';
import {type AppScore, type FlagAction, flagByAction, GuideActionTypes, type GuideFlag} from './GuideActionTypes';

const flags = Object.values(flagByAction);

const GuideProps = props({
  ...(Object.fromEntries(flags.map(name => [name, flag])) as Record<GuideFlag, Schema<boolean>>),
  /** Inverted: true while the guide is still to be shown. */
  isShowClassInviteGuide: withDefault(flag, true),
  joinViaInviteCodeResult: dictionary(anything),
  isJustRegister: flag,
  appScore: object<AppScore>({isShowed: flag, delayFromTime: count, openCount: count, clickCount: count}),
  /** Ids of the users who have seen the card for certified teachers. */
  isShowApplyCertificationSuccessGuide: texts,
});

export class GuideState extends ImmutableRecord(GuideProps, 'GuideState') {}

declare module '@/packages/common/state' {
  interface RootState {
    guide: GuideState;
  }
}

const markAsShown = Object.fromEntries(
  (Object.keys(flagByAction) as FlagAction[]).map(name => [
    GuideActionTypes[name],
    (state: GuideState) => state.set(flagByAction[name], name !== 'HIDE_CLASS_INVITE_GUIDE'),
  ]),
) as Handlers<GuideState>;

/** Records which one-time guides the user has seen. */
export const guideReducer = createReducer<GuideState>(() => new GuideState(), {
  ...markAsShown,
  SET_HIDE_ACTIVITY_GUIDE: state => state.set('isShowActivityGuide', false),
  JOIN_GROUP_VIA_INVITE_CODE: (state, {userId, result}) =>
    state.update('joinViaInviteCodeResult', results => ({...results, [userId]: result})),
  IS_REGISTER: (state, {isJustRegister}) => state.set('isJustRegister', isJustRegister),
  HIDE_APP_SCORE: (state, payload) => state.set('appScore', payload),
  HIDE_APPLY_CERTIFICATION_SUCCESS: (state, {userId}) =>
    state.update('isShowApplyCertificationSuccessGuide', ids => [...ids.filter(id => id !== userId), userId]),
  REHYDRATE: (state, restored) => (restored?.guide ? restore(state, restored.guide) : state),
});

// only these two fields belong to the user; all others belong to the device
guideReducer.ownership = (state, {previousUser}) =>
  previousUser ? state.remove('joinViaInviteCodeResult').remove('isJustRegister') : state;

/** Restores the saved flags. Each app start adds 1 to `openCount`, on which the rating prompt depends. */
function restore(state: GuideState, saved: unknown): GuideState {
  const held = fieldsOf(saved, GuideProps);
  const {appScore, isShowApplyCertificationSuccessGuide = []} = held;
  return state.merge({
    ...Object.fromEntries(flags.map(name => [name, held[name] ?? false])),
    isShowApplyCertificationSuccessGuide,
    appScore: appScore ? {...appScore, openCount: appScore.openCount + 1} : state.appScore,
  });
}
