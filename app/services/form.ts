import {action, createReducer} from '@/packages/common/actions';
import type {RootState} from '@/packages/common/state';

type Fields = Record<string, any>;

declare module '@/packages/common/actions' {
  interface ActionPayloads {
    FORM_CHANGE: {form: string; fields: Fields};
    FORM_CLEAR: {form: string};
  }
}

declare module '@/packages/common/state' {
  interface RootState {
    form: Record<string, Fields>;
  }
}

/** The field values of each open form, by the form's name. */
export const formReducer = createReducer<Record<string, Fields>>(() => ({}), {
  FORM_CHANGE: (forms, {form, fields}) => {
    const before = forms[form] ?? {};
    const changed = Object.entries(fields).some(([name, value]) => before[name] !== value || !(name in before));
    return changed ? {...forms, [form]: {...before, ...fields}} : forms;
  },
  FORM_CLEAR: (forms, {form}) => {
    const {[form]: cleared, ...others} = forms;
    return cleared ? others : forms;
  },
});

const noFields: Fields = {};

export const changeForm = (form: string, fields: Fields) => action('FORM_CHANGE', {form, fields});
export const clearForm = (form: string) => action('FORM_CLEAR', {form});
export const formFields = (state: RootState, form: string): Fields => state.form[form] ?? noFields;
