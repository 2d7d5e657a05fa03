/** A page gets no addresses of our own scheme; "?link=appwexa://feed/5f1c" behind its address stands in for one. */
export const getLaunchUrl = async (): Promise<string | undefined> =>
  new URLSearchParams(location.search).get('link') ?? undefined;

export const onIncomingUrl = (_listener: (event: {url: string}) => void) => () => undefined;
