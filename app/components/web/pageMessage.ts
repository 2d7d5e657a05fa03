/** A message of a page: JSON with a type. Whatever else a page says has none. */
export function readPageMessage(text: string): {type?: string; text?: unknown} {
  try {
    return JSON.parse(text) ?? {};
  } catch {
    return {};
  }
}
