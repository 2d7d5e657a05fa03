import {Linking, StyleSheet, Text, View} from 'react-native';
import {hideDialog, showDialog} from '@/app/components/overlays/DialogManager';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {APP_STORE_URLS} from '@/app/environment';
import {osName} from '@/app/platform/os';
import type {AppScore} from '@/app/services/guide/GuideActionTypes';

export interface RatingProps {
  appScore?: AppScore;
  hideAppScore: (score: AppScore & {onSuccess: () => void}) => unknown;
}

type Choice = 'addClickCount' | 'delayTime' | 'refuse' | 'agree';

const OFTEN = 12;
const DELAY = 14 * 24 * 60 * 60_000;
const AFTER_SAVING = 20;

const changes: Record<Choice, (score: AppScore) => Partial<AppScore>> = {
  addClickCount: ({clickCount}) => ({clickCount: clickCount + 1}),
  delayTime: () => ({delayFromTime: Date.now()}),
  refuse: () => ({isShowed: true}),
  agree: () => ({isShowed: true}),
};

/**
 * Stores the user's answer to the request for a rating, or with "addClickCount" counts a visit to his own page. Then
 * shows the request if it is due.
 */
export function handleClickDialogButton(kind: Choice, latest: () => RatingProps) {
  const {appScore, hideAppScore} = latest();
  if (kind !== 'addClickCount') hideDialog();
  if (!appScore) return;
  const onSuccess = () => {
    if (kind === 'agree') openStore();
    setTimeout(() => onAppScoreChange(latest), AFTER_SAVING);
  };
  hideAppScore({...appScore, ...changes[kind](appScore), onSuccess});
}

function onAppScoreChange(latest: () => RatingProps) {
  if (!isRatingRequestDue(latest().appScore)) return;
  showDialog({hideButtons: true, bodyView: () => <RatingRequest latest={latest} />, onConfirm: () => undefined});
}

export function isRatingRequestDue(score?: AppScore): boolean {
  if (!score || score.isShowed) return false;
  const {delayFromTime, openCount, clickCount} = score;
  if (delayFromTime > 0) return Date.now() - delayFromTime >= DELAY;
  return openCount >= OFTEN || clickCount >= OFTEN;
}

const openStore = () =>
  void Linking.openURL(osName === 'ios' ? APP_STORE_URLS.iosReviews : APP_STORE_URLS.androidPage).catch(
    () => undefined,
  );

const RatingRequest = ({latest}: {latest: () => RatingProps}) => (
  <View style={styles.request}>
    <Text style={styles.text}>WEXA诚挚邀请你为我们打call</Text>
    <Answer text="下次再去" onPress={() => handleClickDialogButton('delayTime', latest)} />
    <Answer text="残忍地拒绝" onPress={() => handleClickDialogButton('refuse', latest)} />
    <Answer text="为我们打call" isFilled onPress={() => handleClickDialogButton('agree', latest)} />
  </View>
);

const Answer = ({text, isFilled, onPress}: {text: string; isFilled?: boolean; onPress: () => void}) => (
  <TouchButton changeOpacity onPress={onPress} style={[styles.button, isFilled && styles.filled]}>
    <Text style={isFilled ? styles.filledLabel : styles.label}>{text}</Text>
  </TouchButton>
);

const styles = StyleSheet.create({
  request: {width: 240, gap: 12, paddingVertical: 24},
  text: {marginBottom: 8, fontSize: Sizes.font16, lineHeight: 22, textAlign: 'center', color: Colors.mainTextColor},
  button: {
    height: 42,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: Colors.mainColor,
    borderRadius: 4,
  },
  filled: {backgroundColor: Colors.mainColor},
  label: {fontSize: Sizes.font15, color: Colors.mainColor},
  filledLabel: {fontSize: Sizes.font15, color: Colors.white},
});
