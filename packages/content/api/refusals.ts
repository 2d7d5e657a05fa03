/** Throws a response with a `code` other than 0: the backend has refused the change. */
export function requireSuccess<A extends object>(answer: A): A {
  if ((answer as {code?: unknown} | undefined)?.code) throw answer;
  return answer;
}
