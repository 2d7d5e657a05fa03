import * as Location from 'expo-location';

export interface Position {
  latitude: number;
  longitude: number;
}

const TIMEOUT = 20_000;
const MAX_AGE = 1000;

export async function getPosition(): Promise<Position> {
  const {granted} = await Location.requestForegroundPermissionsAsync();
  if (!granted) throw {code: 1, message: 'permission denied'};
  const recent = await Location.getLastKnownPositionAsync({maxAge: MAX_AGE});
  const {coords} = recent ?? (await inTime(Location.getCurrentPositionAsync({accuracy: Location.Accuracy.Balanced})));
  return {latitude: coords.latitude, longitude: coords.longitude};
}

const inTime = <T>(answer: Promise<T>) =>
  Promise.race([
    answer,
    new Promise<never>((_, reject) => setTimeout(() => reject({code: 3, message: 'timeout'}), TIMEOUT)),
  ]);
