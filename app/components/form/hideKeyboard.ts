export {hideKeyboard} from '@/app/platform/keyboard';
