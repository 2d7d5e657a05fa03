import type {ReactNode} from 'react';
import type {TabPageLabel} from '@/app/components/tabs/TabView';

/** A page of a `TabView`, which reads the other props for its row of tabs. */
export const TabContent = ({children}: TabPageLabel & {children: ReactNode}) => children;
