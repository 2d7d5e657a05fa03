import type {ReactNode} from 'react';
import type {TabPageLabel} from '@/app/components/tabs/TabView';

/** One page of a `TabView`. The `TabView` reads the page's other props to label its tab. */
export const TabContent = ({children}: TabPageLabel & {children: ReactNode}) => children;
