/** The answer to a change that went well has no code, or 0; any other is a refusal and counts as a failed call. */
export function accepted<A extends object>(answer: A): A {
  if ((answer as {code?: unknown} | undefined)?.code) throw answer;
  return answer;
}
