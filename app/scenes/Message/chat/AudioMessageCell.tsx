import {useEffect, useRef, useState} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {picture} from '@/app/img/picture';
import {readableUrl} from '@/app/platform/mediaFiles';
import {playSound, type Sound} from '@/app/platform/sound';
import {msgTypes} from '@/packages/messaging/MessengerConstants';
import {downloadMediaWithUrl} from './MediaFileUtils';
import {BUBBLE_MAX_WIDTH, bubbleStyles, type CellProps, isOwn, MessageCell} from './MessageCell';

const frames = {
  own: [
    picture(require('../img/voice_own_0.png')),
    picture(require('../img/voice_own_1.png')),
    picture(require('../img/voice_own_2.png')),
  ],
  other: [
    picture(require('../img/voice_other_0.png')),
    picture(require('../img/voice_other_1.png')),
    picture(require('../img/voice_other_2.png')),
  ],
};

const FRAME = 350;

export function AudioMessageCell(props: CellProps) {
  const {localUri, duration = 0} = props.message.attributes;
  const own = isOwn(props);
  const seconds = Math.ceil(duration / 1000);
  const {playing, playCount, toggle} = usePlayer(localUri);
  useDownload(props);

  return (
    <MessageCell {...props}>
      <View style={[styles.line, own && styles.ownLine]}>
        <TouchButton
          changeOpacity
          ignoresLongPress
          onPress={toggle}
          accessibilityLabel={playing ? '停止播放' : '播放语音'}
          style={[
            bubbleStyles.ground,
            own ? styles.own : bubbleStyles.other,
            styles.bubble,
            own && styles.ownBubble,
            {width: Math.min(50 + 3 * seconds, BUBBLE_MAX_WIDTH)},
          ]}
        >
          <Image source={frames[own ? 'own' : 'other'][playCount % 3]} />
        </TouchButton>
        <Text style={styles.length}>{seconds}"</Text>
      </View>
    </MessageCell>
  );
}

/** Downloads the recording when the message first shows, and reports where it is stored. */
function useDownload({message, onMediaSaved}: CellProps) {
  const {id: messageId, attributes} = message;
  const {localUri, uri} = attributes;
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once for each message
  useEffect(() => {
    if (localUri || !uri) return;
    downloadMediaWithUrl(uri, msgTypes.MSG_AUDIO).then(
      storedUri => onMediaSaved?.({messageId, localUri: storedUri}),
      error => console.log('download media file error:', error?.name),
    );
  }, [messageId]);
}

function usePlayer(localUri?: string) {
  const [playing, setPlaying] = useState(false);
  const [playCount, setPlayCount] = useState(0);
  const sound = useRef<Sound>(undefined);
  /**
   * Each start and stop increases this number. If it changes while a sound is loading, that sound is stopped at once.
   */
  const playRequest = useRef(0);

  useEffect(() => {
    if (!playing) return setPlayCount(0);
    const timer = setInterval(() => setPlayCount(count => count + 1), FRAME);
    return () => clearInterval(timer);
  }, [playing]);

  function stop() {
    playRequest.current += 1;
    sound.current?.stop();
    sound.current = undefined;
    setPlaying(false);
  }

  async function start() {
    if (!localUri) return console.log('语音正在路上');
    playRequest.current += 1;
    const thisRequest = playRequest.current;
    setPlaying(true);
    const end = () => thisRequest === playRequest.current && stop();
    try {
      const player = await playSound(await readableUrl(localUri), {onFailed: end, onEnd: end});
      if (thisRequest === playRequest.current) sound.current = player;
      else player.stop();
    } catch {
      end();
    }
  }
  return {playing, playCount, toggle: () => (playing ? stop() : start())};
}

const styles = StyleSheet.create({
  line: {flexDirection: 'row', alignItems: 'center'},
  ownLine: {flexDirection: 'row-reverse'},
  bubble: {height: 40, justifyContent: 'center', alignItems: 'flex-start', paddingHorizontal: 12},
  own: {backgroundColor: '#f17550', borderColor: '#f17550'},
  ownBubble: {alignItems: 'flex-end'},
  length: {marginHorizontal: 6, fontSize: Sizes.font12, color: Colors.text96},
});
