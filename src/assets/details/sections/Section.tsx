import type {PropsWithChildren} from 'react'
import {StyleSheet, Text, View} from 'react-native'

import {surfaceStyles} from '@/ui-kit/surface'
import {Touchable} from '@/ui-kit/Touchable'
import {typography} from '@/ui-kit/typography'

type Props = PropsWithChildren<{title: string; onEdit?: () => void}>

/** Lines about an asset, below a heading. */
export function Section({title, onEdit, children}: Props) {
  const styles = useStyles()
  return (
    <>
      <View style={styles.header}>
        <Text style={styles.title} accessibilityRole="header">
          {title}
        </Text>
        {onEdit && (
          <Touchable
            style={styles.edit}
            onPress={onEdit}
            accessibilityLabel={`Edit ${title.toLowerCase()}`}
            testID="asset-details-section-header-edit"
          >
            <Text style={styles.editText}>Edit</Text>
          </Touchable>
        )}
      </View>
      <View style={styles.list}>{children}</View>
    </>
  )
}

const useStyles = surfaceStyles(colors => ({
  header: {flexDirection: 'row', alignItems: 'center', minHeight: 44, marginTop: 12, paddingLeft: 16},
  title: {...typography.textS, ...typography.semiBold, flex: 1, color: colors.cvGray700},
  edit: {minHeight: 44, justifyContent: 'center', paddingHorizontal: 16},
  editText: {...typography.textM, color: colors.primaryBlue},
  list: {
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.border,
    backgroundColor: colors.primaryBackground,
  },
}))
