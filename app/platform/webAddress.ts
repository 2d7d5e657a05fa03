/** Only these reach a web view: others run a script, or read a file, beside what the application tells the page. */
export const isWebAddress = (address: string) => /^https?:\/\//i.test(address);
