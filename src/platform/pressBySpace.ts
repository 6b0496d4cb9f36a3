const ROLES = ['checkbox', 'menuitem', 'option', 'radio', 'switch', 'tab']

function press(event: KeyboardEvent) {
  const {key, target, repeat} = event
  if (key !== ' ' || !(target instanceof HTMLElement) || target instanceof HTMLInputElement) return
  if (!ROLES.includes(target.getAttribute('role') ?? '')) return
  event.preventDefault() // otherwise the page would scroll
  if (!repeat) target.click()
}

/** Lets the Space key press the app's checkboxes, tabs and the like. A browser does this only for its own elements. */
export const pressBySpace = () => document.addEventListener('keydown', press)
