import {InputField, type InputFieldProps, InputTypes} from '@/app/components/form/InputField';

/** The field for the code of a class or of a friend. */
export const InviteCodeInput = (props: InputFieldProps) => (
  <InputField
    inputType={InputTypes.INVITE_CODE}
    keyboardType="email-address"
    autoCapitalize="characters"
    autoCorrect={false}
    {...props}
  />
);
