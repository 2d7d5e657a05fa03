import {InputField, type InputFieldProps, InputTypes} from '@/app/components/form/InputField';

export const PhoneInput = (props: InputFieldProps) => (
  <InputField
    inputType={InputTypes.PHONE}
    placeholder="请输入手机号"
    maxLength={11}
    keyboardType="numeric"
    autoComplete="tel"
    showClearImg
    {...props}
  />
);
