const latestChoices = new Map<string, string>();

/**
 * Returns a function that tells whether `choice` (a sort order, state or search text) is still the latest one for
 * `list`. The store has one list for all choices, which a late response for an earlier choice must not replace.
 */
export function trackLatestRequest(list: string, choice: unknown[]): () => boolean {
  const chosen = JSON.stringify(choice);
  latestChoices.set(list, chosen);
  return () => latestChoices.get(list) === chosen;
}
