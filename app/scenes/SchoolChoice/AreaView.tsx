import {popIfShowing, type SceneProps, useScene} from '@/app/router';
import {AreaList} from './AreaList';

export default function AreaView({item: city, province: label, containerStyle}: SceneProps['AREA_VIEW']) {
  const {id} = useScene();
  return (
    <AreaList
      title={label}
      all={{name: '全部地区', code: city?.code}}
      parentCode={city?.code}
      containerStyle={containerStyle}
      onChoose={item => popIfShowing(id, {popNum: 3, refresh: {item, province: `${label} ${item.name}`}})}
    />
  );
}
