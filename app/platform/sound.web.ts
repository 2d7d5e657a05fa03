import type {playSound as playOnPhone} from './sound';

export const playSound: typeof playOnPhone = async (uri, {onFailed, onEnd}) => {
  const audio = new Audio(uri);
  audio.onended = onEnd;
  audio.onerror = onFailed;
  audio.play().catch(onFailed);
  return {
    stop() {
      audio.onended = null;
      audio.onerror = null;
      audio.pause();
    },
  };
};
