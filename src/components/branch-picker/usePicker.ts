import {useState} from 'react'

type Options<Option> = {
  initiallySelectedOptions?: Option[]
  allowMultiple?: boolean
  /** Two records with the same key are the same option. */
  keyOf?: (option: Option) => unknown
}

/**
 * Holds a selection of one or several options. `initiallySelectedOptions` may change later, because they often come
 * from lists that are still loading. The selection follows these changes, except for options that the user has touched.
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
