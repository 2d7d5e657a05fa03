import {useEffect, useState} from 'react';
import {useSelector, useStore} from 'react-redux';
import {changeForm, clearForm, formFields} from '@/app/services/form';
import type {Dispatch} from '@/packages/common/actions';
import {generateUUID} from '@/packages/common/ids';
import type {RootState} from '@/packages/common/state';
import {useSending} from '../useSending';

/** What a field gets of the form that it belongs to. */
export interface FieldBinding<T = any> {
  value?: T;
  onChange: (value: T) => void;
}

interface FormOptions<V> {
  initial?: Partial<V>;
  /** Runs as `useSending` says: what it answers true for closes the page. */
  onSubmit?: (values: Partial<V>) => unknown;
}

/** Keeps the fields of a screen in the store, under the form's name, as long as the screen lives. */
export function useForm<V extends object = Record<string, any>>(
  form: string,
  {initial, onSubmit}: FormOptions<V> = {},
) {
  const store = useStore<RootState>();
  // the same form may be open further down, with what somebody wrote there
  const [name] = useState(() => (form in store.getState().form ? `${form}:${generateUUID()}` : form));
  const dispatch = store.dispatch as Dispatch;
  const values: Partial<V> = {...initial, ...useSelector((state: RootState) => formFields(state, name))};
  const {isSending: submitting, send: submit} = useSending(() =>
    onSubmit?.(formFields(store.getState(), name) as Partial<V>),
  );

  // biome-ignore lint/correctness/useExhaustiveDependencies: a form begins once
  useEffect(() => {
    // the fields, which mount first, may have written already
    dispatch(changeForm(name, {...initial, ...formFields(store.getState(), name)}));
    return () => void dispatch(clearForm(name));
  }, [name]);

  const change = (fields: Partial<V>) => void dispatch(changeForm(name, fields));

  return {
    values,
    submitting,
    submit,
    change,

    /** Binds a field; `parse` makes of its value what the form keeps. */
    field: <K extends keyof V & string>(field: K, parse?: (value: V[K]) => V[K]): {input: FieldBinding<V[K]>} => ({
      input: {
        value: values[field],
        onChange: value => change({[field]: parse ? parse(value) : value} as unknown as Partial<V>),
      },
    }),
  };
}
