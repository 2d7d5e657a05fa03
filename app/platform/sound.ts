export interface Sound {
  stop(): void;
}

interface PlaybackCallbacks {
  /** Called if the file can't be played. */
  onFailed(): void;
  onEnd(): void;
}

const LOAD_TIMEOUT = 5000;

/** Plays a file of the device once. The player's code is loaded when the first sound plays. */
export async function playSound(uri: string, {onFailed, onEnd}: PlaybackCallbacks): Promise<Sound> {
  const {createAudioPlayer, setAudioModeAsync} = await import('expo-audio');
  // voice messages play even if the phone is muted
  await setAudioModeAsync({playsInSilentMode: true});
  const player = createAudioPlayer({uri});
  let isOver = false;
  const end = (tell?: () => void) => {
    if (isOver) return;
    isOver = true;
    clearTimeout(timer);
    subscription.remove();
    player.remove();
    tell?.();
  };
  // a file that isn't a sound never loads, and the player reports no error
  const timer = setTimeout(() => !player.isLoaded && end(onFailed), LOAD_TIMEOUT);
  const subscription = player.addListener('playbackStatusUpdate', ({didJustFinish}) => didJustFinish && end(onEnd));
  player.play();
  return {stop: () => end()};
}
