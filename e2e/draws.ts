import type {Page} from 'playwright-core';

/**
 * Notes the props of each component that React draws again. React tells its developer tools what it did, also in a
 * finished build; names are lost there, props aren't.
 */
export async function watchDraws(page: Page) {
  await page.addInitScript(() => {
    const drawn: object[] = [];
    // the shape of React's own notes, as far as it matters here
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
    // methods only: the page doesn't know the helper that our compiler puts around other functions
    const tree = {
      walk(fiber: Fiber) {
        if (FUNCTIONS.includes(fiber.tag) && fiber.flags & PERFORMED_WORK) drawn.push(fiber.memoizedProps);
        if (fiber.child === fiber.alternate?.child) return;
        for (let child = fiber.child; child; child = child.sibling) tree.walk(child);
      },
    };
    Object.assign(globalThis, {
      drawn,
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
    forget: () => page.evaluate(() => void (globalThis as any).drawn.splice(0)),
    /** How often something that one of the components shows was drawn after its first time. */
    drawnAgain: (prop: string): Promise<number> =>
      page.evaluate(name => {
        const shown = (globalThis as any).drawn.flatMap((props: any) => props?.[name] ?? []);
        return shown.length - new Set(shown).size;
      }, prop),
    /** Of each different component with that prop that was drawn since: one of its props. */
    drawn: (prop: string, key = prop): Promise<unknown[]> =>
      page.evaluate(
        ([name, shown]) => {
          const all: Record<string, unknown>[] = (globalThis as any).drawn;
          return [...new Set(all.filter(props => props && name in props).map(props => String(props[shown])))];
        },
        [prop, key] as const,
      ),
  };
}
