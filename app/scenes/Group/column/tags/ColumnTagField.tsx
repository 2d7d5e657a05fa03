import {FormTextInput} from '@/app/components/form/FormTextInput';
import type {FieldBinding} from '@/app/components/form/useForm';

interface ColumnTagFieldProps {
  input?: FieldBinding<string>;
  /** The chosen ones as a text. */
  tags: string;
  selectTag: () => void;
}

/** Where a new column belongs; a press opens the choice. */
export const ColumnTagField = ({input, tags, selectTag}: ColumnTagFieldProps) => (
  <FormTextInput input={input} text={tags} placeholder="选择专栏标签" editable={false} dropMuneCallBack={selectTag} />
);
