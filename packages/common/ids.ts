const digit = () => Math.floor(Math.random() * 16);

/** A new random id: a version 4 UUID without its hyphens. */
export function generateUUID(): string {
  const digits = Array.from({length: 32}, digit);
  digits[12] = 4;
  digits[16] = 8 + (digit() % 4);
  return digits.map(value => value.toString(16)).join('');
}
