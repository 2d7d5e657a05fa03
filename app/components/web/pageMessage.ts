/** Reads a message from a web page: JSON with a `type`. For any other text the `type` is undefined. */
export function readPageMessage(text: string): {type?: string; text?: unknown} {
  try {
    return JSON.parse(text) ?? {};
  } catch {
    return {};
  }
}
