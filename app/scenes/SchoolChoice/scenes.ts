import type {StyleProp, ViewStyle} from 'react-native';
import {scene} from '@/app/router/sceneTable';
import type {SchoolRow} from '@/packages/common/contract/schools';

/** A province, city or district. Without a code it stands for the whole country. */
export interface AreaItem {
  name: string;
  code?: string | number;
}

export interface AreaChoice {
  item?: AreaItem;
  /** The names of the areas chosen so far. */
  province?: string;
  containerStyle?: StyleProp<ViewStyle>;
}

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    PROVINCE_VIEW: Pick<AreaChoice, 'containerStyle'>;
    CITY_VIEW: AreaChoice;
    AREA_VIEW: AreaChoice;
    /** Returns {chooseType: "school", schoolInfo} by refreshing the scene below. */
    SCHOOL_LIST_VIEW: AreaChoice & {
      /** With "campusSquare", choosing a school opens its page. */
      from?: string;
      isAutoPosition?: boolean;
      onChooseSchool?: (school: SchoolRow) => void;
    };
  }
}

export const AreaScenes = [
  scene('PROVINCE_VIEW', () => import('./ProvinceView')),
  scene('CITY_VIEW', () => import('./CityView')),
  scene('AREA_VIEW', () => import('./AreaView')),
];

export const SchoolListScenes = [scene('SCHOOL_LIST_VIEW', () => import('./SchoolListScene'))];
