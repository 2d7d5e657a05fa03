import {open, popIfShowing, type SceneProps, useScene} from '@/app/router';
import {AreaList} from './AreaList';

export default function CityView({item: province, province: label, containerStyle}: SceneProps['CITY_VIEW']) {
  const {id} = useScene();
  return (
    <AreaList
      title={label}
      all={{name: '全部城市', code: province?.code}}
      parentCode={province?.code}
      containerStyle={containerStyle}
      onChoose={(item, isAll) => {
        const chosen = {item, province: `${label} ${item.name}`, containerStyle};
        if (isAll) popIfShowing(id, {popNum: 2, refresh: chosen});
        else open('AREA_VIEW', chosen);
      }}
    />
  );
}
