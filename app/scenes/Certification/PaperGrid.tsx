import {Image, StyleSheet, Text, View} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {thumbnailUrl} from '@/app/components/pictures/thumbnailUrl';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ApplyTeachUpload, PicCancel, PicDashed} from '@/app/img';
import {open} from '@/app/router';
import {blockPresses} from '@/app/router/PressGuard';
import {MOST_PAPERS, type Paper} from './papers';

interface PaperGridProps {
  papers: Paper[];
  onAdd: () => void;
  onRemove: (paper: Paper) => void;
}

const keyOf = ({path, savedPos = ''}: Paper) => path || savedPos;

/** Only the backend's storage scales pictures. A file on the device is shown in its own size. */
const largeOf = ({path, savedPos}: Paper) => ({url: path || `${savedPos}?imageView2/0/w/500/format/jpg`});

export const PaperGrid = ({papers, onAdd, onRemove}: PaperGridProps) => (
  <View style={styles.grid}>
    {papers.map((paper, index) => (
      <PaperTile
        key={keyOf(paper)}
        paper={paper}
        onPress={() => open('FULL_IMAGE_VIEWER', {imageUrls: papers.map(largeOf), index})}
        onRemove={() => {
          // the next picture moves to this place, where a double tap would delete it, too
          blockPresses();
          onRemove(paper);
        }}
      />
    ))}
    {papers.length < MOST_PAPERS && (
      <TouchButton changeOpacity onPress={onAdd} style={styles.add}>
        <Image source={PicDashed} resizeMode="stretch" style={styles.frame} />
        <Image source={ApplyTeachUpload} />
        <Text style={styles.addText}>请上传图片</Text>
      </TouchButton>
    )}
  </View>
);

interface PaperTileProps {
  paper: Paper;
  onPress: () => void;
  onRemove: () => void;
}

function PaperTile({paper, onPress, onRemove}: PaperTileProps) {
  const {savedPos, path, percent} = paper;
  return (
    <View style={styles.tile}>
      <TouchButton changeOpacity onPress={onPress} accessibilityLabel="查看图片">
        <CacheImage uri={thumbnailUrl(savedPos || path, TILE, TILE)} style={styles.picture} />
        {percent > 0 && (
          <View style={styles.strip}>
            <Text style={styles.percent}>{percent < 100 ? `上传${Math.floor(percent)}%` : '上传完成'}</Text>
          </View>
        )}
      </TouchButton>
      <TouchButton
        changeOpacity
        onPress={onRemove}
        accessibilityLabel="删除图片"
        buttonStyle={styles.removePlace}
        style={styles.remove}
      >
        <Image source={PicCancel} />
      </TouchButton>
    </View>
  );
}

const TILE = Math.floor(PAGE_WIDTH / 3) - 20;
const ROUND = 4;

const styles = StyleSheet.create({
  grid: {flexDirection: 'row', flexWrap: 'wrap', gap: 15, padding: 15, backgroundColor: Colors.white},
  tile: {width: TILE, height: TILE},
  picture: {width: TILE, height: TILE, borderRadius: ROUND},
  strip: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: 22,
    alignItems: 'center',
    justifyContent: 'center',
    borderBottomLeftRadius: ROUND,
    borderBottomRightRadius: ROUND,
    backgroundColor: Colors.alphaBlack05,
  },
  percent: {fontSize: Sizes.font12, color: Colors.white},
  removePlace: {position: 'absolute', top: -8, right: -8},
  remove: {width: 40, height: 40, alignItems: 'center', justifyContent: 'center'},
  add: {width: TILE, height: TILE, alignItems: 'center', justifyContent: 'center', gap: 6},
  frame: {position: 'absolute', width: TILE, height: TILE},
  addText: {fontSize: Sizes.font12, color: Colors.text96},
});
