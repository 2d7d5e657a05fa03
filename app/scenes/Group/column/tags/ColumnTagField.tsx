import {FormTextInput} from '@/app/components/form/FormTextInput';
import type {FieldBinding} from '@/app/components/form/useForm';

interface ColumnTagFieldProps {
  input?: FieldBinding<string>;
  /** The chosen tags, separated by spaces. */
  tags: string;
  selectTag: () => void;
}

/** Shows the tags of a new column; a tap opens the tag page. */
export const ColumnTagField = ({input, tags, selectTag}: ColumnTagFieldProps) => (
  <FormTextInput input={input} text={tags} placeholder="选择专栏标签" editable={false} dropMuneCallBack={selectTag} />
);
