import {type ComponentType, memo, type Ref, useLayoutEffect, useRef, useState} from 'react';
import {shallowEqual, useSelector, useStore} from 'react-redux';
import type {Dispatch, PlainAction, Thunk} from './actions';
import type {RootState} from './state';

/** Makes an action; plain functions that stand among the creators are only called. */
export type ActionCreator = (...args: any[]) => unknown;
export type ActionCreators = Record<string, ActionCreator>;
export type InjectedProps = Record<string, (state: RootState, own?: any) => unknown>;

/** What every container takes beside its own inputs. */
export interface ContainerProps {
  /** The view to show; the first one given stays. */
  component: ComponentType<any>;
  /** More props of the view, each read from the state. */
  injectedProps?: InjectedProps;
  /** More actions, bound like the container's own. */
  injectedActions?: ActionCreators;
  /** Reaches the view. */
  ref?: Ref<any>;
  [name: string]: any;
}

export interface ContainerSpec<Own = any, Memo = undefined> {
  /** The view's props from the state and the container's own props. */
  props?: (state: RootState, own: Own, memo: Memo) => object;
  /** Made once for each mounted container, handed to `props`. */
  memo?: () => Memo;
  actions?: ActionCreators;
  /** Functions beside the actions; `own` answers the props of the moment. */
  methods?: (
    dispatch: Dispatch,
    own: () => Own & ContainerProps,
    getState: () => RootState,
  ) => Record<string, Function>;
  /** Whether injected props replace computed ones of the same name ("last", the usual), yield, or aren't read. */
  injectedProps?: 'first' | 'last' | 'none';
  /** The same for injected actions; the usual is "first": the container's own win. */
  injectedActions?: 'first' | 'last' | 'none';
  /** The last word on what the view gets. */
  merge?: (own: ContainerProps, computed: any, bound: Record<string, Function>) => object;
}

const neverWarn = {devModeChecks: {stabilityCheck: 'never', identityFunctionCheck: 'never'}} as const;

/** Connects a view to the store. The view is drawn again only when one of its props changed. */
export function Container({spec, component, ...own}: ContainerProps & {spec: ContainerSpec<any, any>}) {
  const store = useStore<RootState>();
  const [View] = useState(() => viewOf(component));
  const [memory] = useState(() => spec.memo?.());
  const latest = useRef(own as any);
  useLayoutEffect(() => {
    latest.current = own;
  });
  const [bound] = useState(() => bindAll(spec, store, latest));
  const computed = useSelector((state: RootState) => computeProps(spec, state, own, memory), {
    equalityFn: shallowEqual,
    ...neverWarn,
  });
  const props = spec.merge ? spec.merge(own as any, computed, bound) : {...own, ...computed, ...bound};
  return <View {...props} />;
}

const views = new WeakMap<ComponentType<any>, ComponentType<any>>();

function viewOf(component: ComponentType<any>): ComponentType<any> {
  let view = views.get(component);
  if (!view) {
    view = memo(component) as unknown as ComponentType<any>;
    views.set(component, view);
  }
  return view;
}

function computeProps(spec: ContainerSpec<any, any>, state: RootState, own: any, memory: unknown): object {
  const place = spec.injectedProps ?? 'last';
  const computed = spec.props?.(state, own, memory) ?? {};
  if (place === 'none' || !own.injectedProps) return computed;
  const injected = Object.fromEntries(
    Object.entries(own.injectedProps as InjectedProps).map(([name, select]) => [name, select(state, own)]),
  );
  return place === 'last' ? {...computed, ...injected} : {...injected, ...computed};
}

/** Binds once, so that the view's functions stay the same; injected ones are looked up when called. */
function bindAll(spec: ContainerSpec<any, any>, store: any, latest: {current: any}): Record<string, Function> {
  const dispatch = store.dispatch as Dispatch;
  const names = spec.injectedActions === 'none' ? [] : Object.keys(latest.current.injectedActions ?? {});
  const injected = Object.fromEntries(
    names.map(name => [name, (...args: any[]) => latest.current.injectedActions[name](...args)]),
  );
  const own = spec.actions ?? {};
  const creators = spec.injectedActions === 'last' ? {...own, ...injected} : {...injected, ...own};
  const bound = Object.fromEntries(
    Object.entries(creators).map(([name, creator]) => [name, bind(name, creator, dispatch)]),
  );
  return {...bound, ...spec.methods?.(dispatch, () => latest.current, store.getState)};
}

/** Keeps the name of the action, by which `outcome` knows those that end in a way of their own. */
export function bind(name: string, creator: ActionCreator, dispatch: Dispatch): Function {
  const call = (...args: any[]) => {
    const made = creator(...args);
    return isAction(made) ? dispatch(made as Thunk) : made;
  };
  return Object.defineProperty(call, 'name', {value: name});
}

const isAction = (made: unknown): made is Thunk | PlainAction =>
  typeof made === 'function' || typeof (made as PlainAction | undefined)?.type === 'string';
