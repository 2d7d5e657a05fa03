import {useEffect, useState} from 'react';
import {useSelector, useStore} from 'react-redux';
import {changeForm, clearForm, formFields} from '@/app/services/form';
import type {Dispatch} from '@/packages/common/actions';
import {generateUUID} from '@/packages/common/ids';
import type {RootState} from '@/packages/common/state';
import {useSubmitOnce} from '../useSubmitOnce';

export interface FieldBinding<T = any> {
  value?: T;
  onChange: (value: T) => void;
}

interface FormOptions<V> {
  initial?: Partial<V>;
  /** Return true, or a promise of true, if the page is closing: the form then can't be sent again. */
  onSubmit?: (values: Partial<V>) => unknown;
}

/** Keeps the fields of a screen in the store, under the form's name, until the screen is closed. */
export function useForm<V extends object = Record<string, any>>(
  form: string,
  {initial, onSubmit}: FormOptions<V> = {},
) {
  const store = useStore<RootState>();
  // if a screen below has the same form open, a separate name keeps the values of the two forms apart
  const [name] = useState(() => (form in store.getState().form ? `${form}:${generateUUID()}` : form));
  const dispatch = store.dispatch as Dispatch;
  const values: Partial<V> = {...initial, ...useSelector((state: RootState) => formFields(state, name))};
  const {isSending: submitting, send: submit} = useSubmitOnce(() =>
    onSubmit?.(formFields(store.getState(), name) as Partial<V>),
  );

  // biome-ignore lint/correctness/useExhaustiveDependencies: `initial` counts only when the form opens
  useEffect(() => {
    // fields mount before the form and may have set values already
    dispatch(changeForm(name, {...initial, ...formFields(store.getState(), name)}));
    return () => void dispatch(clearForm(name));
  }, [name]);

  const change = (fields: Partial<V>) => void dispatch(changeForm(name, fields));

  return {
    values,
    submitting,
    submit,
    change,

    /** Returns the props that bind a field; `parse` converts its value for the form. */
    field: <K extends keyof V & string>(field: K, parse?: (value: V[K]) => V[K]): {input: FieldBinding<V[K]>} => ({
      input: {
        value: values[field],
        onChange: value => change({[field]: parse ? parse(value) : value} as unknown as Partial<V>),
      },
    }),
  };
}
