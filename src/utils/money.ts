/** Money is in US dollars for every user. */
export const formatCurrency = (amount: number, minimumFractionDigits = 2) =>
  new Intl.NumberFormat('en-US', {style: 'currency', currency: 'USD', minimumFractionDigits}).format(amount)

/** "$13" or "$12.50"; "--" for nothing, zero and what is no number. */
export function formatCurrencyPlatformAgnostic(value?: number | string | null, isWholeDollar = true) {
  const amount = parseFloat(String(value))
  if (!amount) return '--'
  return `$${isWholeDollar ? Math.round(amount) : amount.toFixed(2)}`
}

export const formatNumber = <Fallback = string>(
  number: number | null | undefined,
  fallback: Fallback = '--' as Fallback,
) => (number ? number.toLocaleString() : fallback)
