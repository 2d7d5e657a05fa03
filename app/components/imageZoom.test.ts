import {drag, fittedSize, magnify, NO_ZOOM} from './imageZoom';

const page = {width: 400, height: 800};
const wide = fittedSize({width: 800, height: 400}, page);

test('a picture is scaled to fit the page', () => {
  expect(wide).toEqual({width: 400, height: 200});
  expect(fittedSize({width: 100, height: 400}, page)).toEqual({width: 200, height: 800});
});

test('zooming keeps the point between the fingers in place and never makes a picture smaller than its fitted size', () => {
  const zoom = magnify(NO_ZOOM, 2, {x: 100, y: 0}, wide, page);
  expect(zoom).toEqual({scale: 2, x: -100, y: 0});
  expect(magnify(zoom, 0.1, {x: 50, y: 0}, wide, page)).toEqual(NO_ZOOM);
});

test('a picture can only be dragged to its edge; the rest of the way turns to the next picture', () => {
  expect(drag(NO_ZOOM, {x: -120, y: 50}, wide, page)).toEqual({zoom: NO_ZOOM, rest: -120});
  const zoomed = {scale: 2, x: 0, y: 0};
  expect(drag(zoomed, {x: -150, y: 50}, wide, page)).toEqual({zoom: {scale: 2, x: -150, y: 0}, rest: 0});
  expect(drag(zoomed, {x: -260, y: 0}, wide, page)).toEqual({zoom: {scale: 2, x: -200, y: 0}, rest: -60});
});
