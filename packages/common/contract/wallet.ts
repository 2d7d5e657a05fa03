/** Whole cents. */
export interface WalletInfo {
  balance: number;
  /** Decimal. */
  miles: number;
  milesIncome: number;
  /** By year and month, 1 to 12. */
  monthCount: {[year: string]: {[month: string]: {income: number; pay: number}}};
}

export interface WalletFunctions {
  wexaFetchUserWalletInfo: {params: {userId: string}; answer: {code: number; wallet: WalletInfo}};
}
