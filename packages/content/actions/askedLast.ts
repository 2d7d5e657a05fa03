const choices = new Map<string, string>();

/**
 * For lists that the store keeps once, whatever was chosen: an order, a state, words to look for. Answers whether this is
 * still the choice asked for last: rows that come late for a former one would take the place of those of the new.
 */
export function askFor(list: string, choice: unknown[]): () => boolean {
  const chosen = JSON.stringify(choice);
  choices.set(list, chosen);
  return () => choices.get(list) === chosen;
}
