/**
 * Reads the link from the page's path, or from a parameter such as "?link=appwexa://feed/5f1c", because browsers don't
 * open URLs of the app's own scheme.
 */
export async function getLaunchUrl(): Promise<string | undefined> {
  const {pathname, search} = location;
  return new URLSearchParams(search).get('link') ?? (pathname.length > 1 ? `appwexa:/${pathname}` : undefined);
}

export const onIncomingUrl = (_listener: (event: {url: string}) => void) => () => undefined;
