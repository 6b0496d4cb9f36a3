import {useState} from 'react'

type Options<Option> = {
  initiallySelectedOptions?: Option[]
  allowMultiple?: boolean
  /** Two records with the same key are the same option. */
  keyOf?: (option: Option) => unknown
}

/**
 * A selection of one or several options. What the user hasn't touched follows `initiallySelectedOptions`, which may
 * come late: they are often found in lists that are still on their way.
 */
export function usePicker<Option>({
  initiallySelectedOptions = [],
  allowMultiple = false,
  keyOf = option => option,
}: Options<Option>) {
  const [touched, setTouched] = useState<{option: Option; isSelected: boolean}[]>([])
  const isOther = (option: Option) => (other: Option) => keyOf(other) !== keyOf(option)

  const selectedOptions = touched.reduce(
    (selected, {option, isSelected}) => [
      ...(allowMultiple ? selected.filter(isOther(option)) : []),
      ...(isSelected ? [option] : []),
    ],
    initiallySelectedOptions,
  )

  const handleSelect = (option: Option) => {
    const isSelected = !allowMultiple || selectedOptions.every(isOther(option))
    setTouched([...touched.filter(({option: other}) => isOther(option)(other)), {option, isSelected}])
  }
  return {selectedOptions, handleSelect, isMultiSelect: allowMultiple}
}
