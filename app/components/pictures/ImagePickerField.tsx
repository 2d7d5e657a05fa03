import {useEffect, useRef, useState} from 'react';
import type {FieldBinding} from '../form/useForm';
import type {ActionSheetHandle} from '../menus/actionSheet';
import {ImageSheet} from './ImageSheet';
import {type ImageType, type LayoutOptions, layouts, type Picture} from './imageLayouts';

export {ImageTypes} from './imageLayouts';

interface ImagePickerFieldProps extends LayoutOptions {
  /** One of `ImageTypes`; selects the layout. */
  inputType: ImageType;
  image?: Picture;
  input?: FieldBinding<any>;
  /** Called with the new picture, or with an empty object when the user deletes it. */
  callback?: (image: Picture) => void;
}

/** A form field for a picture. A press lets the user pick another one. */
export function ImagePickerField({inputType, image, input, callback, ...props}: ImagePickerFieldProps) {
  const [picture, setPicture] = useState<Picture>(image ?? {});
  const sheet = useRef<ActionSheetHandle>(null);
  const isMounted = useRef(false);

  function take(taken: Picture) {
    setPicture(taken);
    input?.onChange({...taken});
  }

  function pick(picked: Picture) {
    take(picked);
    callback?.(picked);
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: only a new `path` means a new picture
  useEffect(() => {
    if (!isMounted.current) input?.onChange({...picture});
    else if (image?.path) take(image);
    isMounted.current = true;
  }, [image?.path]);

  const {Empty, Filled, emptyStyle} = layouts[inputType];
  const Layout = picture.path ? Filled : Empty;
  const open = () => sheet.current?.actionSheet.show();
  return (
    <>
      {Layout && <Layout {...props} emptyStyle={emptyStyle} picture={picture} press={open} remove={() => pick({})} />}
      <ImageSheet ref={sheet} callback={pick} />
    </>
  );
}
