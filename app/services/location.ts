import {GEOCODING} from '@/app/environment';
import {getPosition, type Position} from '@/app/platform/position';
import {action, createReducer, type Thunk} from '@/packages/common/actions';
import type {RootState} from '@/packages/common/state';

export interface LocationInfo {
  lat: number;
  lon: number;
  address: string;
  country?: string;
  province?: string;
  city?: string;
  district?: string;
}

declare module '@/packages/common/actions' {
  interface ActionPayloads {
    GET_LOCATION_INFO_SUCCESS: LocationInfo | undefined;
    GET_LOCATION_INFO_FAILED: unknown;
  }
}

declare module '@/packages/common/state' {
  interface RootState {
    locationInfo: Partial<LocationInfo>;
  }
}

export const locationReducer = createReducer<Partial<LocationInfo>>(() => ({}), {
  GET_LOCATION_INFO_SUCCESS: (_state, location) => location ?? {},
});
locationReducer.ownership = {shared: true};

/** The device's position and address. Undefined until `getLocationInfo` has found them. */
export const locationInfo = (state: RootState) =>
  Object.keys(state.locationInfo).length ? (state.locationInfo as LocationInfo) : undefined;

async function findAddress({latitude, longitude}: Position): Promise<LocationInfo | undefined> {
  const query = `output=json&location=${longitude},${latitude}&key=${GEOCODING.key}`;
  const response = await fetch(`${GEOCODING.url}/v3/geocode/regeo?${query}`);
  const {status, regeocode} = await response.json();
  if (Number.parseInt(status, 10) !== 1 || !regeocode) return undefined;
  const place = {lat: latitude, lon: longitude, address: regeocode.formatted_address};
  const parts = regeocode.addressComponent;
  return parts ? {...place, country: parts.country, ...cityOf(parts), district: parts.district} : place;
}

/** For a city that is a province itself, such as 上海市, the geocoding service returns only the province. */
function cityOf({province, city}: {province: string; city: string | string[]}) {
  if (city?.length) return {province, city: String(city)};
  return {province: province?.replace(/市$/, ''), city: province};
}

function getCurrentPosition(onError: (error: unknown) => void, onSuccess: (location?: LocationInfo) => void) {
  getPosition().then(findAddress).then(onSuccess, onError);
}

export const Geolocation = {getCurrentPosition};

/** Finds the device's position and stores its address. */
export const getLocationInfo = (): Thunk<Promise<LocationInfo | undefined>> => dispatch =>
  new Promise((resolve, reject) => {
    Geolocation.getCurrentPosition(
      error => {
        dispatch(action('GET_LOCATION_INFO_FAILED', error));
        reject(error);
      },
      location => {
        dispatch(action('GET_LOCATION_INFO_SUCCESS', location));
        resolve(location);
      },
    );
  });
