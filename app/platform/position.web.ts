import type {Position} from './position';

const OPTIONS = {enableHighAccuracy: false, timeout: 20_000, maximumAge: 1000};

export const getPosition = () =>
  new Promise<Position>((resolve, reject) => {
    if (!navigator.geolocation) return reject({code: 2, message: 'position unavailable'});
    navigator.geolocation.getCurrentPosition(
      ({coords}) => resolve({latitude: coords.latitude, longitude: coords.longitude}),
      ({code, message}) => reject({code, message}),
      OPTIONS,
    );
  });
