import type {Dialogs} from './dialogs.types'

const STYLE = `
.ambrel-dialog {
  color-scheme: light dark;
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
.ambrel-dialog::backdrop { background: rgb(0 0 0 / 0.5); }
.ambrel-dialog h2 { margin: 0 0 8px; font-size: 20px; line-height: 1.3; }
.ambrel-dialog p { margin: 0 0 16px; white-space: pre-wrap; }
.ambrel-dialog footer { display: flex; flex-wrap: wrap; justify-content: flex-end; gap: 8px; }
.ambrel-dialog button {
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
.ambrel-dialog button:hover { background: rgb(127 127 127 / 0.16); }
.ambrel-dialog button[data-style='destructive'] { color: light-dark(#b3261e, #f2b8b5); }
`

function addStyle() {
  if (document.getElementById('ambrel-dialog-style')) return
  const style = document.createElement('style')
  style.id = 'ambrel-dialog-style'
  style.textContent = STYLE
  document.head.append(style)
}

function createElement<Name extends keyof HTMLElementTagNameMap>(name: Name, text = '') {
  const element = document.createElement(name)
  element.textContent = text
  return element
}

let count = 0

export const dialogs: Dialogs = {
  // The browser's own dialog keeps the focus inside, closes on Escape, and lies above every modal and toast.
  ask: (title, message, choices) =>
    new Promise(resolve => {
      addStyle()
      const dialog = createElement('dialog')
      const heading = createElement('h2', title)
      const text = createElement('p', message)
      const id = `ambrel-dialog-${++count}`
      dialog.className = 'ambrel-dialog'
      dialog.setAttribute('role', 'alertdialog')
      heading.id = `${id}-title`
      text.id = `${id}-message`
      dialog.setAttribute('aria-labelledby', heading.id)
      dialog.setAttribute('aria-describedby', text.id)

      const footer = createElement('footer')
      let chosen = choices.findIndex(({style}) => style === 'cancel')
      choices.forEach((choice, index) => {
        const button = createElement('button', choice.text)
        button.dataset.style = choice.style
        button.onclick = () => {
          chosen = index
          dialog.close()
        }
        footer.append(button)
      })
      dialog.append(heading, text, footer)
      dialog.onclose = () => {
        dialog.remove()
        resolve(chosen)
      }
      document.body.append(dialog)
      dialog.showModal()
    }),
}
