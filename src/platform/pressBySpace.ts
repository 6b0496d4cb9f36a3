const ROLES = ['checkbox', 'menuitem', 'option', 'radio', 'switch', 'tab']

function press(event: KeyboardEvent) {
  const {key, target, repeat} = event
  if (key !== ' ' || !(target instanceof HTMLElement) || target instanceof HTMLInputElement) return
  if (!ROLES.includes(target.getAttribute('role') ?? '')) return
  event.preventDefault() // the page would scroll
  if (!repeat) target.click()
}

/** A browser ticks its own checkboxes by Space. It knows those that the app draws by their role alone. */
export const pressBySpace = () => document.addEventListener('keydown', press)
