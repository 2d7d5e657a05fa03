import Svg, {Path} from 'react-native-svg';
import {toQR} from 'toqr';

interface QrCodeProps {
  text: string;
  size: number;
}

/** Black on white, so that any camera reads it. */
export function QrCode({text, size}: QrCodeProps) {
  const cells = toQR(text);
  const width = Math.sqrt(cells.length);
  const dark = Array.from(cells, (isDark, index) =>
    isDark ? `M${index % width} ${Math.floor(index / width)}h1v1h-1z` : '',
  );
  return (
    <Svg width={size} height={size} viewBox={`0 0 ${width} ${width}`}>
      <Path d={dark.join('')} fill="black" />
    </Svg>
  );
}
