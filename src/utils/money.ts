/** Writes an amount of money. Every user sees US dollars. */
export const formatCurrency = (amount: number, minimumFractionDigits = 2) =>
  new Intl.NumberFormat('en-US', {style: 'currency', currency: 'USD', minimumFractionDigits}).format(amount)

/** Writes an amount as "$13" or "$12.50". Returns "--" if the value is missing, zero or not a number. */
export function formatCurrencyPlatformAgnostic(value?: number | string | null, isWholeDollar = true) {
  const amount = parseFloat(String(value))
  if (!amount) return '--'
  return `$${isWholeDollar ? Math.round(amount) : amount.toFixed(2)}`
}

export const formatNumber = <Fallback = string>(
  number: number | null | undefined,
  fallback: Fallback = '--' as Fallback,
) => (number ? number.toLocaleString() : fallback)
