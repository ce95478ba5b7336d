/** A number with two decimals at most, and none that say nothing. */
export const formatAmount = (amount: number) => String(Number(amount.toFixed(2)))
