/**
 * A page gets no addresses of our own scheme. Its own path stands in for one, so that shared links open what they name;
 * or "?link=appwexa://feed/5f1c" behind its address.
 */
export async function getLaunchUrl(): Promise<string | undefined> {
  const {pathname, search} = location;
  return new URLSearchParams(search).get('link') ?? (pathname.length > 1 ? `appwexa:/${pathname}` : undefined);
}

export const onIncomingUrl = (_listener: (event: {url: string}) => void) => () => undefined;
