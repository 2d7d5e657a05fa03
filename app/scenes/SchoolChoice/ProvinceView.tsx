import {open, popIfShowing, type SceneProps, useScene} from '@/app/router';
import {AreaList} from './AreaList';

export default function ProvinceView({containerStyle}: SceneProps['PROVINCE_VIEW']) {
  const {id} = useScene();
  return (
    <AreaList
      title="选择省份"
      all={{name: '全部省份'}}
      containerStyle={containerStyle}
      onChoose={(item, isAll) => {
        const chosen = {item, province: item.name, containerStyle};
        if (isAll) popIfShowing(id, {refresh: chosen});
        else open('CITY_VIEW', chosen);
      }}
    />
  );
}
