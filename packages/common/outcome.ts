export type Outcome<V = any> = {ok: true; value: V} | {ok: false; error: any};

type Operation = (params: any) => unknown;

interface Exception {
  /** A promise that resolves with nothing tells of a failure that no callback reports. */
  emptyIsFailure?: true;
  /** A promise that resolves without `onSuccess` tells of a refusal. */
  silenceIsRefusal?: true;
}

/** Operations that end in a way of their own, by name. */
const exceptions: Record<string, Exception> = {
  searchPlatformUsers: {emptyIsFailure: true},
  fetchUserInviteCode: {emptyIsFailure: true},
  fetchUserInviteRecords: {emptyIsFailure: true},
  fetchUserInviteInfos: {emptyIsFailure: true},
  fetchTermStars: {emptyIsFailure: true},
  searchStarUsers: {emptyIsFailure: true},
  addNewSuperStar: {emptyIsFailure: true},
  fetchUserIntegralDetails: {emptyIsFailure: true},
  fetchAuthorizedRoleList: {emptyIsFailure: true},
  grantEditorRoleToUsers: {emptyIsFailure: true},
  fetchStatDataRankList: {emptyIsFailure: true},
  fetchUserStatRankPosition: {emptyIsFailure: true},
  addFeedFav: {silenceIsRefusal: true},
  deleteFeedFav: {silenceIsRefusal: true},
};

/**
 * Runs an operation and tells how it ended, whichever way the operation has of saying so: callbacks, a value, an
 * answer with a code, a rejection.
 */
export function outcome<V = any>(operation: Operation, params: object = {}): Promise<Outcome<V>> {
  return new Promise(settle => {
    let failure: {error: any} | undefined;
    let success: {value: V} | undefined;
    const {onSuccess, onFailed, ...fields} = params as Record<string, any>;
    let promised = true;

    const finish = (value?: V) => {
      if (failure) return settle({ok: false, error: failure.error});
      const result = value === undefined && success ? success.value : value;
      if (isRefusal(result)) return settle({ok: false, error: result});
      const {emptyIsFailure, silenceIsRefusal} = exceptions[operation.name] ?? {};
      if (!success && (silenceIsRefusal || (emptyIsFailure && result === undefined))) {
        return settle({ok: false, error: {}});
      }
      settle({ok: true, value: result as V});
    };

    try {
      const returned = operation({
        ...fields,
        onSuccess: (value: V) => {
          success ??= {value};
          onSuccess?.(value);
          if (!promised) finish(value);
        },
        onFailed: (error: any) => {
          failure ??= {error};
          onFailed?.(error);
          if (!promised) finish();
        },
      });
      if (isPromise(returned)) {
        returned.then(
          value => finish(value as V),
          error => settle({ok: false, error}),
        );
        return;
      }
      promised = false;
      if (success || failure) finish();
    } catch (error) {
      settle({ok: false, error});
    }
  });
}

const isPromise = (value: unknown): value is Promise<unknown> =>
  typeof (value as Promise<unknown> | undefined)?.then === 'function';

const isRefusal = (value: unknown) => {
  const code = (value as {code?: unknown} | undefined)?.code;
  return typeof code === 'number' && code !== 0;
};

/** The sentence of an error for people, when it has one. The backend library adds the request to its messages. */
export const errorText = (error: any): string | undefined =>
  error?.rawMessage || error?.message || error?.msg || undefined;
