import {StyleSheet} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {thumbnailUrl} from '@/app/components/pictures/thumbnailUrl';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors} from '@/app/constants/Theme';
import {open} from '@/app/router';
import {type CellProps, MessageCell} from './MessageCell';
import {useDisplayUrl} from './useDisplayUrl';

const SIZE = 200;

export function ImageMessageCell(props: CellProps) {
  const {uri, localUri} = props.message.attributes;
  const address = useDisplayUrl(uri || localUri);

  const view = () =>
    open('FULL_IMAGE_VIEWER', {imageUrls: [{url: uri ? `${uri}?imageView2/0/w/500/format/jpg` : address!}]});
  return (
    <MessageCell {...props}>
      <TouchButton
        changeOpacity
        activeOpacity={0.8}
        ignoresLongPress
        onPress={address ? view : undefined}
        accessibilityLabel="图片"
      >
        <CacheImage uri={address && thumbnailUrl(address, SIZE, SIZE)} style={styles.picture} />
      </TouchButton>
    </MessageCell>
  );
}

const styles = StyleSheet.create({
  picture: {width: SIZE, height: SIZE, borderRadius: 8, backgroundColor: Colors.bgColorE0},
});
