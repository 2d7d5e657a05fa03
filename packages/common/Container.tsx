import {type ComponentType, memo, type ReactElement, type Ref, useLayoutEffect, useRef, useState} from 'react';
import {shallowEqual, useSelector, useStore} from 'react-redux';
import type {Dispatch, PlainAction, Thunk} from './actions';
import {endsLike} from './outcome';
import type {RootState} from './state';

/** Makes an action; plain functions that stand among the creators are only called. */
export type ActionCreator = (...args: any[]) => unknown;
export type ActionCreators = Record<string, ActionCreator>;
export type InjectedProps = Record<string, (state: RootState, own?: any) => unknown>;

export interface Injecting {
  /** More props of the view, each read from the state. */
  injectedProps?: InjectedProps;
  /** More actions, bound like the container's own. */
  injectedActions?: ActionCreators;
}

declare const spec: unique symbol;

/**
 * What every container takes beside its own props: the view, and whatever of its props neither the container nor
 * anything injected gives it.
 */
export type Shows<View, Spec = {}> = Partial<NoInfer<View>> &
  Injecting & {
    /** The first one given stays. */
    component: ComponentType<View>;
    /** Reaches the view. */
    ref?: Ref<any>;
    /** Never there: it lets `ShownIn` know the container by its description. */
    readonly [spec]?: Spec;
  };

/** Describes a container: `satisfies ContainerSpec<its own props>` keeps the types from which `GivenBy` derives. */
export interface ContainerSpec<Own extends object = {}, Memo = any> {
  /** The view's props from the state and the container's own props. */
  props?: (state: RootState, own: Own, memo: Memo) => object;
  /** Made once for each mounted container, handed to `props`. */
  memo?: () => Memo;
  actions?: ActionCreators;
  /** Functions beside the actions; `own` answers the props of the moment. */
  methods?: (dispatch: Dispatch, own: () => Own, getState: () => RootState) => Record<string, Function>;
  /** Whether injected props replace computed ones of the same name ("last", the usual), yield, or aren't read. */
  injectedProps?: 'first' | 'last' | 'none';
  /** The same for injected actions; the usual is "first": the container's own win. */
  injectedActions?: 'first' | 'last' | 'none';
  /** The last word on what the view gets. */
  merge?: (own: any, computed: any, bound: Record<string, Function>) => object;
}

type Dispatched<R> = R extends Thunk<infer V> ? V : R;

/** Action creators as a view gets them. */
export type Bound<A> = {
  [N in keyof A]: A[N] extends (...args: infer P) => infer R ? (...args: P) => Dispatched<R> : A[N];
};

type Names<P> = P extends unknown ? keyof P : never;
type Optional<P, N extends PropertyKey> = P extends {[K in N]?: infer V} ? V : undefined;

/** Props that come in several forms, as one: what only some of them have may be absent. */
export type Joined<P> = Pick<P, keyof P> & {[N in Exclude<Names<P>, keyof P>]?: Optional<P, N>};

type Made<F> = F extends (...args: any[]) => infer R ? R : {};
type Part<Spec, N extends string> = N extends keyof Spec ? Spec[N] : {};

/** What a container gives its view. The view's props extend it, so that neither can change without the other. */
export type GivenBy<Spec> = Joined<Made<Part<Spec, 'props'>>> &
  Bound<Omit<Part<Spec, 'actions'>, keyof Made<Part<Spec, 'methods'>>>> &
  Made<Part<Spec, 'methods'>>;

/** Any container of a data package. */
export type AnyContainer = (own: any) => ReactElement;

/** The props of a container's own. */
export type OwnOf<C extends AnyContainer> = Omit<Parameters<C>[0], keyof Shows<{}>>;

/** All that a view gets in a container: what that gives, and its own props. */
export type ShownIn<C extends AnyContainer> = OwnOf<C> &
  (Parameters<C>[0] extends {readonly [spec]?: infer Spec} ? GivenBy<Spec> : {});

/** The same for what a scene injects. */
export type Injected<Props, Actions = {}> = {[N in keyof Props]: Made<Props[N]>} & Bound<Actions>;

const neverWarn = {devModeChecks: {stabilityCheck: 'never', identityFunctionCheck: 'never'}} as const;

/** Connects a view to the store. The view is drawn again only when one of its props changed. */
export function Container<View>({spec, component, ...rest}: Shows<View, any> & {spec: ContainerSpec<any>}) {
  const own: any = rest;
  const store = useStore<RootState>();
  const [Shown] = useState(() => memoOf(component));
  const [memory] = useState(() => spec.memo?.());
  const latest = useRef(own);
  useLayoutEffect(() => {
    latest.current = own;
  });
  const [bound] = useState(() => bindAll(spec, store as any, latest));
  const computed = useSelector((state: RootState) => computeProps(spec, state, own, memory), {
    equalityFn: shallowEqual,
    ...neverWarn,
  });
  const props = spec.merge ? spec.merge(own, computed, bound) : {...own, ...computed, ...bound};
  return <Shown {...props} />;
}

const views = new WeakMap<ComponentType<any>, ComponentType<any>>();

function memoOf(component: ComponentType<any>): ComponentType<any> {
  let view = views.get(component);
  if (!view) {
    view = memo(component) as unknown as ComponentType<any>;
    views.set(component, view);
  }
  return view;
}

function computeProps(spec: ContainerSpec<any>, state: RootState, own: any, memory: unknown): object {
  const place = spec.injectedProps ?? 'last';
  const computed = spec.props?.(state, own, memory) ?? {};
  if (place === 'none' || !own.injectedProps) return computed;
  const injected = Object.fromEntries(
    Object.entries(own.injectedProps as InjectedProps).map(([name, select]) => [name, select(state, own)]),
  );
  return place === 'last' ? {...computed, ...injected} : {...injected, ...computed};
}

interface BindingStore {
  dispatch: Dispatch;
  getState(): RootState;
}

/** Binds once, so that the view's functions stay the same; injected ones are looked up when called. */
function bindAll(spec: ContainerSpec<any>, {dispatch, getState}: BindingStore, latest: {current: any}) {
  const {injectedActions = {}} = latest.current;
  const names = spec.injectedActions === 'none' ? [] : Object.keys(injectedActions);
  const injected = Object.fromEntries(
    names.map(name => {
      const call: ActionCreator = (...args) => latest.current.injectedActions[name](...args);
      return [name, bind(endsLike(injectedActions[name], call), dispatch)];
    }),
  );
  const own = boundActions(spec.actions, dispatch);
  return {
    ...(spec.injectedActions === 'last' ? {...own, ...injected} : {...injected, ...own}),
    ...spec.methods?.(dispatch, () => latest.current, getState),
  };
}

const boundSets = new WeakMap<Dispatch, WeakMap<ActionCreators, Record<string, Function>>>();

/** A whole set is bound once for each store, however many views use it. */
function boundActions(creators: ActionCreators = noActions, dispatch: Dispatch): Record<string, Function> {
  let sets = boundSets.get(dispatch);
  if (!sets) {
    sets = new WeakMap();
    boundSets.set(dispatch, sets);
  }
  let bound = sets.get(creators);
  if (!bound) {
    bound = Object.fromEntries(Object.entries(creators).map(([name, creator]) => [name, bind(creator, dispatch)]));
    sets.set(creators, bound);
  }
  return bound;
}

const noActions: ActionCreators = {};

/** Dispatches what the creator makes. */
export function bind<P extends any[], R>(
  creator: (...args: P) => R,
  dispatch: Dispatch,
): (...args: P) => Dispatched<R> {
  const call = (...args: P) => {
    const made = creator(...args);
    return (isAction(made) ? dispatch(made as Thunk) : made) as Dispatched<R>;
  };
  return endsLike(creator, call);
}

const isAction = (made: unknown): made is Thunk | PlainAction =>
  typeof made === 'function' || typeof (made as PlainAction | undefined)?.type === 'string';
