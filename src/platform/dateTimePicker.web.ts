import {dateDialogModule} from './dateDialog'
import {openPageDialog} from './pageDialog'

const pad = (part: number, length = 2) => String(part).padStart(length, '0')

const toText = {
  date: (date: Date) => `${pad(date.getFullYear(), 4)}-${pad(date.getMonth() + 1)}-${pad(date.getDate())}`,
  time: (date: Date) => `${pad(date.getHours())}:${pad(date.getMinutes())}`,
}

/** Returns the date with the day or the time that the user has typed. Returns undefined if the field is empty. */
function read(text: string, date: Date) {
  if (!text) return undefined
  const [first, second, third] = text.split(/[-:]/).map(Number)
  const picked = new Date(date)
  if (third === undefined) picked.setHours(first, second)
  else picked.setFullYear(first, second - 1, third)
  return picked
}

export const dateTimePicker = dateDialogModule(
  ({mode, value, minimumDate, maximumDate, onPick, onDismiss}) => {
    const input = document.createElement('input')
    input.type = mode
    input.value = toText[mode](value)
    if (mode === 'date' && minimumDate) input.min = toText.date(minimumDate)
    if (mode === 'date' && maximumDate) input.max = toText.date(maximumDate)
    const title = mode === 'date' ? 'Select date' : 'Select time'
    input.setAttribute('aria-label', title)

    let isOpen = true
    const {answer, close} = openPageDialog({
      title,
      content: input,
      choices: [{text: 'Cancel', style: 'cancel'}, {text: 'OK'}],
    })
    void answer.then(choice => {
      if (!isOpen) return
      const date = choice === 1 ? read(input.value, value) : undefined
      if (date) onPick(date)
      else onDismiss()
    })
    return () => {
      isOpen = false
      close()
    }
  },
)
