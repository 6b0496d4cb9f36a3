import {type PropsWithChildren} from 'react'
import {Text, View} from 'react-native'

import {Icon} from '@/components/Icon'
import {normalizeText} from '@/ui-kit/normalizeText'
import {surfaceStyles} from '@/ui-kit/surface'
import {MIN_TOUCH_SIZE, Touchable} from '@/ui-kit/Touchable'

type Props = PropsWithChildren<{
  title: string
  /** Lets the user fold the section and open it again. */
  fold?: {isOpen: boolean; toggle: () => void}
  testID?: string
}>

/** The heading of a section in a picker's list. Its children are at the right end. */
export function SectionHeader({title, fold, children, testID}: Props) {
  const styles = useStyles()
  const titleText = (
    <Text style={styles.title} accessibilityRole={fold ? undefined : 'header'}>
      {title}
    </Text>
  )
  if (!fold) {
    return (
      <View style={styles.header} testID={testID}>
        {titleText}
        {children}
      </View>
    )
  }
  return (
    <Touchable
      style={[styles.header, styles.folding]}
      onPress={fold.toggle}
      aria-expanded={fold.isOpen}
      testID={testID}
    >
      {titleText}
      {children}
      <Icon name={fold.isOpen ? 'ri-arrow-up-s-line' : 'ri-arrow-down-s-line'} size={24} />
    </Touchable>
  )
}

const useStyles = surfaceStyles(colors => ({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 16,
    paddingVertical: 6,
    backgroundColor: colors.sectionHeader,
  },
  folding: {minHeight: MIN_TOUCH_SIZE},
  title: {flex: 1, color: colors.cvGray800, fontSize: normalizeText(13), fontWeight: '600'},
}))
