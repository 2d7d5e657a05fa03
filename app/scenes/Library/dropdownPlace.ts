import {PAGE_HEIGHT, PAGE_WIDTH} from '@/app/components/pageMetrics';

/** Where a button stands in the page. */
export interface Frame {
  x: number;
  y: number;
  w: number;
  h: number;
}

/** Where its list stands. */
export interface DropdownPosition {
  top: number;
  height?: number;
  left?: number;
  right?: number;
  width?: number;
  bottom?: number;
}

/** Below the button where there is more room, and on the side where the page is wider. */
export function dropdownPosition({x, y, w, h}: Frame, height?: number, width?: number): DropdownPosition {
  const bottomSpace = PAGE_HEIGHT - y - h;
  const rightSpace = PAGE_WIDTH - x;
  const isBelow = height === undefined || bottomSpace >= height || bottomSpace >= y;
  const place = {height, top: isBelow ? y + h : Math.max(0, y - height)};
  return rightSpace >= x ? {...place, left: x} : {...place, width, right: rightSpace - w};
}
