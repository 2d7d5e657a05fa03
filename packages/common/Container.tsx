import {type ComponentType, memo, type ReactElement, type Ref, useLayoutEffect, useRef, useState} from 'react';
import {shallowEqual, useSelector, useStore} from 'react-redux';
import type {Dispatch, PlainAction, Thunk} from './actions';
import {copyFailureSignal} from './outcome';
import type {RootState} from './state';

/**
 * A function for a view. If it returns an action or a thunk, the container dispatches it; any other result goes to the
 * caller.
 */
export type ActionCreator = (...args: any[]) => unknown;
export type ActionCreators = Record<string, ActionCreator>;
export type InjectedPropSelectors = Record<string, (state: RootState, own?: any) => unknown>;

export interface InjectionProps {
  /** Extra props for the view; each function computes one from the state. */
  injectedProps?: InjectedPropSelectors;
  /** Extra action creators for the view, bound to `dispatch` like the container's own. */
  injectedActions?: ActionCreators;
}

declare const spec: unique symbol;

/**
 * Props that every container accepts besides its own: the view as `component`, injected props and actions, and further
 * props to pass on to the view.
 */
export type ContainerProps<View, Spec = {}> = Partial<NoInfer<View>> &
  InjectionProps & {
    /** Read on the first render only; a later change has no effect. */
    component: ComponentType<View>;
    /** Passed on to the view. */
    ref?: Ref<any>;
    /** Exists in the types only: `ViewPropsOf` infers the container's spec from it. */
    readonly [spec]?: Spec;
  };

/**
 * Describes a container. Declare it with `satisfies ContainerSpec<Own>`, not as a constant of this type:
 * `ProvidedProps` needs the inferred types.
 */
export interface ContainerSpec<Own extends object = {}, Memo = any> {
  /** Computes the view's props. */
  props?: (state: RootState, own: Own, memo: Memo) => object;
  /** Called once for each mounted container; `props` gets the result as its last argument. */
  memo?: () => Memo;
  actions?: ActionCreators;
  /** More functions for the view. `own()` returns the container's current props. */
  methods?: (dispatch: Dispatch, own: () => Own, getState: () => RootState) => Record<string, Function>;
  /**
   * Which prop wins when an injected and a computed one have the same name: "last" (the default) the injected one,
   * "first" the computed one. "none" ignores injected props.
   */
  injectedProps?: 'first' | 'last' | 'none';
  /** Like `injectedProps`, but the default is "first": the container's own actions win. */
  injectedActions?: 'first' | 'last' | 'none';
  /** Builds the view's final props, in place of `{...own, ...computed, ...bound}`. */
  merge?: (own: any, computed: any, bound: Record<string, Function>) => object;
}

type Dispatched<R> = R extends Thunk<infer V> ? V : R;

/** Action creators after binding: a call dispatches the action and returns what `dispatch` returns. */
export type BoundActions<A> = {
  [N in keyof A]: A[N] extends (...args: infer P) => infer R ? (...args: P) => Dispatched<R> : A[N];
};

type Names<P> = P extends unknown ? keyof P : never;
type Optional<P, N extends PropertyKey> = P extends {[K in N]?: infer V} ? V : undefined;

/** Merges a union of props types into one type, in which props that only some members have are optional. */
export type MergedUnion<P> = Pick<P, keyof P> & {[N in Exclude<Names<P>, keyof P>]?: Optional<P, N>};

type ResultOf<F> = F extends (...args: any[]) => infer R ? R : {};
type Part<Spec, N extends string> = N extends keyof Spec ? Spec[N] : {};

/**
 * What a container gives its view. The view's props extend this type, so that a change on one side alone doesn't
 * compile.
 */
export type ProvidedProps<Spec> = MergedUnion<ResultOf<Part<Spec, 'props'>>> &
  BoundActions<Omit<Part<Spec, 'actions'>, keyof ResultOf<Part<Spec, 'methods'>>>> &
  ResultOf<Part<Spec, 'methods'>>;

export type AnyContainer = (own: any) => ReactElement;

/** A container's own props, without those that every container accepts. */
export type OwnPropsOf<C extends AnyContainer> = Omit<Parameters<C>[0], keyof ContainerProps<{}>>;

/** All props that a view gets in this container: the container's own props and what it computes and binds. */
export type ViewPropsOf<C extends AnyContainer> = OwnPropsOf<C> &
  (Parameters<C>[0] extends {readonly [spec]?: infer Spec} ? ProvidedProps<Spec> : {});

/** The props that a view gets from `injectedProps` and `injectedActions` of these types. */
export type InjectedViewProps<Props, Actions = {}> = {[N in keyof Props]: ResultOf<Props[N]>} & BoundActions<Actions>;

const neverWarn = {devModeChecks: {stabilityCheck: 'never', identityFunctionCheck: 'never'}} as const;

/** Connects a view to the store. The view re-renders only when one of its props has changed. */
export function Container<View>({spec, component, ...rest}: ContainerProps<View, any> & {spec: ContainerSpec<any>}) {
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
  const priority = spec.injectedProps ?? 'last';
  const computed = spec.props?.(state, own, memory) ?? {};
  if (priority === 'none' || !own.injectedProps) return computed;
  const injected = Object.fromEntries(
    Object.entries(own.injectedProps as InjectedPropSelectors).map(([name, select]) => [name, select(state, own)]),
  );
  return priority === 'last' ? {...computed, ...injected} : {...injected, ...computed};
}

interface BindingStore {
  dispatch: Dispatch;
  getState(): RootState;
}

/**
 * Called once for each mount: new functions would re-render the view. An injected action is looked up in the latest
 * props when it is called.
 */
function bindAll(spec: ContainerSpec<any>, {dispatch, getState}: BindingStore, latest: {current: any}) {
  const {injectedActions = {}} = latest.current;
  const names = spec.injectedActions === 'none' ? [] : Object.keys(injectedActions);
  const injected = Object.fromEntries(
    names.map(name => {
      const call: ActionCreator = (...args) => latest.current.injectedActions[name](...args);
      return [name, bindActionCreator(copyFailureSignal(injectedActions[name], call), dispatch)];
    }),
  );
  const own = boundActions(spec.actions, dispatch);
  return {
    ...(spec.injectedActions === 'last' ? {...own, ...injected} : {...injected, ...own}),
    ...spec.methods?.(dispatch, () => latest.current, getState),
  };
}

const boundSets = new WeakMap<Dispatch, WeakMap<ActionCreators, Record<string, Function>>>();

/** Caches the bound functions for each store and set of creators, so that they stay the same objects for all views. */
function boundActions(creators: ActionCreators = noActions, dispatch: Dispatch): Record<string, Function> {
  let sets = boundSets.get(dispatch);
  if (!sets) {
    sets = new WeakMap();
    boundSets.set(dispatch, sets);
  }
  let bound = sets.get(creators);
  if (!bound) {
    bound = Object.fromEntries(
      Object.entries(creators).map(([name, creator]) => [name, bindActionCreator(creator, dispatch)]),
    );
    sets.set(creators, bound);
  }
  return bound;
}

const noActions: ActionCreators = {};

export function bindActionCreator<P extends any[], R>(
  creator: (...args: P) => R,
  dispatch: Dispatch,
): (...args: P) => Dispatched<R> {
  const call = (...args: P) => {
    const made = creator(...args);
    return (isAction(made) ? dispatch(made as Thunk) : made) as Dispatched<R>;
  };
  return copyFailureSignal(creator, call);
}

const isAction = (made: unknown): made is Thunk | PlainAction =>
  typeof made === 'function' || typeof (made as PlainAction | undefined)?.type === 'string';
