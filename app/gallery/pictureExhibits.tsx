import {type ComponentProps, useState} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {ImagePickerField, ImageTypes} from '@/app/components/pictures/ImagePickerField';
import {Colors} from '@/app/constants/Theme';
import {LEAN} from '@/app/environment';
import type {PickedImage} from '@/app/platform/imagePicker';
import {uploadFile} from '@/app/services/upload';
import {errorText} from '@/packages/common/outcome';

type FieldProps = ComponentProps<typeof ImagePickerField>;

const girl = {path: `${LEAN.serverURL}/pictures/girl/galleries.png`};
const cover = {path: `${LEAN.serverURL}/pictures/cover/galleries.png`, width: 800, height: 188};

const Pair = ({image, ...props}: FieldProps) => (
  <View style={styles.pair}>
    <ImagePickerField {...props} />
    <ImagePickerField {...props} image={image} />
  </View>
);

const Fields = () => (
  <>
    <Pair inputType={ImageTypes.REGISTER_AVATAR} image={girl} />
    <Pair inputType={ImageTypes.CHANGE_AVATAR} image={girl} />
    <Pair inputType={ImageTypes.CREATE_GROUP_COVER} image={cover} />
    <Pair inputType={ImageTypes.CREATE_COLUMN_COVER} image={cover} />
    <View style={styles.white}>
      <ImagePickerField inputType={ImageTypes.PUBLISH_COVER} />
    </View>
    <ImagePickerField inputType={ImageTypes.PUBLISH_COVER} image={cover} />
    <View style={styles.gap} />
    <ImagePickerField inputType={ImageTypes.PERSONCONTER_COVER} image={cover} />
  </>
);

function Upload() {
  const [state, setState] = useState('选一张图片上传');
  const [percent, setPercent] = useState(0);

  async function upload({path, mime, width, height}: Partial<PickedImage>) {
    if (!path) return;
    setState('上传中');
    setPercent(0);
    try {
      const payload = {fileUri: path, mime, onProgress: (progress: {percent: number}) => setPercent(progress.percent)};
      const {savedPos} = await uploadFile(payload);
      setState(`上传完成 ${mime} ${width}x${height} ${savedPos}`);
    } catch (error) {
      setState(`上传失败：${errorText(error) ?? ''}`);
    }
  }

  return (
    <View style={[styles.pair, styles.upload]}>
      <ImagePickerField inputType={ImageTypes.CREATE_COLUMN_COVER} callback={upload} />
      <View style={styles.state}>
        <View style={styles.track}>
          <View testID="percent" style={[styles.done, {width: `${percent}%`}]} />
        </View>
        <Text testID="upload" style={styles.text}>
          {state}
        </Text>
      </View>
    </View>
  );
}

export const pictureExhibits = {'picking and uploading': Upload, 'picture fields': Fields};

const styles = StyleSheet.create({
  pair: {flexDirection: 'row', gap: 24, padding: 15, backgroundColor: Colors.white},
  white: {paddingBottom: 15, marginBottom: 12, backgroundColor: Colors.white},
  gap: {height: 12},
  upload: {alignItems: 'center'},
  state: {flex: 1},
  track: {height: 4, borderRadius: 2, overflow: 'hidden', backgroundColor: Colors.BrColor},
  done: {height: 4, backgroundColor: Colors.mainColor},
  text: {marginTop: 10, fontSize: 12, lineHeight: 18, color: Colors.text96},
});
