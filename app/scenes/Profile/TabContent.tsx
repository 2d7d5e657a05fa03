import type {ReactNode} from 'react';
import type {TabPageLabel} from '@/app/components/tabs/TabView';

/** Carries what the row of tabs reads. */
export const TabContent = ({children}: TabPageLabel & {children: ReactNode}) => children;
