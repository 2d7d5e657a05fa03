import {InputField, type InputFieldProps, InputTypes} from '@/app/components/form/InputField';

export const InviteCodeInput = (props: InputFieldProps) => (
  <InputField
    inputType={InputTypes.INVITE_CODE}
    keyboardType="email-address"
    autoCapitalize="characters"
    autoCorrect={false}
    {...props}
  />
);
