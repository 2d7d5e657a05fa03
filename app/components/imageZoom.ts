export interface Size {
  width: number;
  height: number;
}

/** The scale of a picture, and the distance of its centre from the centre of the page. */
export interface Zoom {
  scale: number;
  x: number;
  y: number;
}

export const NO_ZOOM: Zoom = {scale: 1, x: 0, y: 0};
const MAX_SCALE = 5;

const within = (value: number, limit: number) => limit && Math.min(Math.max(value, -limit), limit);

export function fittedSize(picture: Size, page: Size): Size {
  const scale = Math.min(page.width / picture.width, page.height / picture.height);
  return {width: picture.width * scale, height: picture.height * scale};
}

const room = (length: number, page: number, scale: number) => Math.max(length * scale - page, 0) / 2;

/**
 * Moves a picture by `distance`, at most to its edge. `rest` is the horizontal distance beyond the edge, by which the
 * viewer moves on towards the next picture.
 */
export function drag({scale, x, y}: Zoom, distance: {x: number; y: number}, fitted: Size, page: Size) {
  const moved = {
    scale,
    x: within(x + distance.x, room(fitted.width, page.width, scale)),
    y: within(y + distance.y, room(fitted.height, page.height, scale)),
  };
  return {zoom: moved, rest: x + distance.x - moved.x};
}

/** Zooms around `point`, which keeps its position and is measured from the centre of the page. */
export function magnify({scale, x, y}: Zoom, factor: number, point: {x: number; y: number}, fitted: Size, page: Size) {
  const next = Math.min(Math.max(scale * factor, 1), MAX_SCALE);
  const change = next / scale;
  const moved = {scale: next, x: point.x - (point.x - x) * change, y: point.y - (point.y - y) * change};
  return drag(moved, {x: 0, y: 0}, fitted, page).zoom;
}
