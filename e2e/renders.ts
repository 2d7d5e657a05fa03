import type {Page} from 'playwright-core';

/**
 * Records the props of each component that React renders. React reports its work to its developer tools in production
 * builds, too; component names are lost there, props aren't.
 */
export async function recordRenders(page: Page) {
  await page.addInitScript(() => {
    const recorded: object[] = [];
    // the fields of React's internal tree nodes that are read here
    interface Fiber {
      tag: number;
      flags: number;
      memoizedProps: object;
      child: Fiber | null;
      sibling: Fiber | null;
      alternate: Fiber | null;
    }
    const FUNCTIONS = [0, 11, 15];
    const PERFORMED_WORK = 1;
    // methods only: esbuild wraps other functions in a helper (`__name`) that doesn't exist in the page
    const tree = {
      walk(fiber: Fiber) {
        if (FUNCTIONS.includes(fiber.tag) && fiber.flags & PERFORMED_WORK) recorded.push(fiber.memoizedProps);
        if (fiber.child === fiber.alternate?.child) return;
        for (let child = fiber.child; child; child = child.sibling) tree.walk(child);
      },
    };
    Object.assign(globalThis, {
      recorded,
      __REACT_DEVTOOLS_GLOBAL_HOOK__: {
        supportsFiber: true,
        renderers: new Map(),
        inject() {
          return 1;
        },
        onCommitFiberRoot(_id: number, root: {current: Fiber}) {
          tree.walk(root.current);
        },
        onPostCommitFiberRoot() {},
        onCommitFiberUnmount() {},
      },
    });
  });

  return {
    forget: () => page.evaluate(() => void (globalThis as any).recorded.splice(0)),
    /** Counts how often a component rendered with a value of `prop` that had already been rendered. */
    countRerenders: (prop: string): Promise<number> =>
      page.evaluate(name => {
        const shown = (globalThis as any).recorded.flatMap((props: any) => props?.[name] ?? []);
        return shown.length - new Set(shown).size;
      }, prop),
    /**
     * Finds the components with the prop `prop` that have rendered since `forget`. Returns the different values of
     * their prop `key`.
     */
    renderedValues: (prop: string, key = prop): Promise<unknown[]> =>
      page.evaluate(
        ([name, shown]) => {
          const all: Record<string, unknown>[] = (globalThis as any).recorded;
          return [...new Set(all.filter(props => props && name in props).map(props => String(props[shown])))];
        },
        [prop, key] as const,
      ),
  };
}
