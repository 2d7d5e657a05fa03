import {PAGE_HEIGHT, PAGE_WIDTH} from '@/app/components/pageMetrics';

/** Position and size of the button on the page. */
export interface Frame {
  x: number;
  y: number;
  w: number;
  h: number;
}

/** Position of the open list on the page. */
export interface DropdownPosition {
  top: number;
  height?: number;
  left?: number;
  right?: number;
  width?: number;
  bottom?: number;
}

/** Places the list below or above the button, wherever there is room, and aligned with its left or right edge. */
export function dropdownPosition({x, y, w, h}: Frame, height?: number, width?: number): DropdownPosition {
  const bottomSpace = PAGE_HEIGHT - y - h;
  const rightSpace = PAGE_WIDTH - x;
  const isBelow = height === undefined || bottomSpace >= height || bottomSpace >= y;
  const place = {height, top: isBelow ? y + h : Math.max(0, y - height)};
  return rightSpace >= x ? {...place, left: x} : {...place, width, right: rightSpace - w};
}
