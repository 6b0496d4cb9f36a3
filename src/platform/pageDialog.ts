import type {DialogChoice} from './dialogs.types'

const STYLE = `
.ambrel-page-dialog {
  box-sizing: border-box;
  width: min(100% - 48px, 360px);
  max-height: calc(100% - 48px);
  padding: 24px;
  border: 0;
  border-radius: 16px;
  font: 16px/1.5 Roboto, system-ui, sans-serif;
  color: light-dark(#1c1b1f, #e6e1e5);
  background: light-dark(#ffffff, #2b2930);
  box-shadow: 0 8px 32px rgb(0 0 0 / 0.4);
}
.ambrel-page-dialog::backdrop { background: rgb(0 0 0 / 0.5); }
.ambrel-page-dialog h2 { margin: 0 0 8px; font-size: 20px; line-height: 1.3; }
.ambrel-page-dialog p { margin: 0; white-space: pre-wrap; overflow-wrap: anywhere; }
.ambrel-page-dialog video { display: block; width: 100%; border-radius: 8px; background: #000; }
.ambrel-page-dialog :is(input, textarea) {
  box-sizing: border-box;
  width: 100%;
  min-height: 48px;
  padding: 8px 12px;
  border: 1px solid #74797e;
  border-radius: 4px;
  font: inherit;
  color: inherit;
  background: transparent;
}
.ambrel-page-dialog footer { display: flex; flex-wrap: wrap; justify-content: flex-end; gap: 8px; margin-top: 16px; }
.ambrel-page-dialog button {
  min-width: 64px;
  min-height: 44px;
  padding: 8px 16px;
  border: 0;
  border-radius: 22px;
  font: inherit;
  font-weight: 500;
  color: light-dark(#1a5fb4, #99c1f1);
  background: transparent;
  cursor: pointer;
}
.ambrel-page-dialog button:hover { background: rgb(127 127 127 / 0.16); }
.ambrel-page-dialog button[data-style='destructive'] { color: light-dark(#b3261e, #f2b8b5); }
`

function addStyle() {
  if (document.getElementById('ambrel-page-dialog-style')) return
  const style = document.createElement('style')
  style.id = 'ambrel-page-dialog-style'
  style.textContent = STYLE
  document.head.append(style)
}

function createElement<Name extends keyof HTMLElementTagNameMap>(name: Name, text = '') {
  const element = document.createElement(name)
  element.textContent = text
  return element
}

type Options = {title: string; content: HTMLElement; choices: DialogChoice[]; role?: 'dialog' | 'alertdialog'}

let count = 0

/**
 * Opens a dialog in the browser, where a phone opens a system window. The browser's own dialog element keeps the focus
 * inside and lies above every modal and toast. `answer` resolves with the index of the choice. Closing the dialog
 * counts as the choice with the style "cancel". If there is no such choice, `answer` resolves with -1.
 */
export function openPageDialog({title, content, choices, role = 'dialog'}: Options) {
  addStyle()
  const dialog = createElement('dialog')
  // A form, so that the user can also confirm with Enter in a text field.
  const form = createElement('form')
  const heading = createElement('h2', title)
  const footer = createElement('footer')
  const id = `ambrel-page-dialog-${++count}`
  dialog.className = 'ambrel-page-dialog'
  dialog.role = role
  heading.id = `${id}-title`
  content.id = `${id}-content`
  dialog.setAttribute('aria-labelledby', heading.id)
  dialog.setAttribute('aria-describedby', content.id)
  form.method = 'dialog'

  const cancel = choices.findIndex(({style}) => style === 'cancel')
  choices.forEach(({text, style}, index) => {
    const button = createElement('button', text)
    button.value = String(index)
    button.dataset.style = style
    if (index === cancel) {
      button.type = 'button'
      button.onclick = () => dialog.close()
    }
    footer.append(button)
  })
  form.append(heading, content, footer)
  dialog.append(form)

  const answer = new Promise<number>(resolve => {
    dialog.onclose = () => {
      dialog.remove()
      resolve(dialog.returnValue === '' ? cancel : Number(dialog.returnValue))
    }
  })
  document.body.append(dialog)
  dialog.showModal()
  return {answer, close: () => dialog.close()}
}

export const closePageDialogs = () =>
  document.querySelectorAll<HTMLDialogElement>('.ambrel-page-dialog').forEach(dialog => dialog.close())
