import {useEffect, useState} from 'react'
import {Animated, Easing, StyleSheet, Text, useWindowDimensions, View} from 'react-native'

import type {TimeCardEntry, UserStatus} from '@/api-types/time'
import {useNow} from '@/components/useNow'
import {announce} from '@/platform/announce'
import {colors} from '@/ui-kit/colors'
import {Skeleton} from '@/ui-kit/Skeleton'
import {surfaceStyles} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'

import {getPastTenseVerbsFromStatus, hasNoStatus, isBreak, isOn} from '../clockState'
import {
  formatLastTime,
  getTopOfHourIsoStringFromDate,
  isDateOlderThanAYearAgo,
  ONE_MINUTE_IN_MILLISECONDS,
  TWO_DAYS_IN_MILLISECONDS,
} from '../dates'
import {getStatusStart} from '../entries'
import {useUserEntries} from '../queries/userEntries'
import {useUserStatus} from '../queries/userStatus'

const BAR_HEIGHT = 40
/** The width of the bar's part that lies outside the page. */
const HIDDEN_WIDTH = 24

/** Shows whether the user is on the clock, and since when. */
export function Status() {
  const styles = useStyles()
  const {data: status, isLoading} = useUserStatus()
  const [startDate] = useState(() => getTopOfHourIsoStringFromDate(Date.now() - TWO_DAYS_IN_MILLISECONDS))
  const {data: entries} = useUserEntries({startDate})
  return (
    <View testID="status">
      <Text style={styles.caption}>Current Status</Text>
      <View style={styles.place} accessibilityLiveRegion="polite" collapsable={false}>
        {isLoading ? (
          <Skeleton width="80%" height={BAR_HEIGHT} borderRadius={20} />
        ) : status ? (
          <StatusBar status={status} entries={entries} />
        ) : (
          <Text style={styles.unknown}>Not known</Text>
        )}
      </View>
    </View>
  )
}

const getStatusColor = <Color,>(
  state: string,
  {onColor, breakColor, offColor}: Record<'onColor' | 'breakColor' | 'offColor', Color>,
) => (isOn(state) ? onColor : isBreak(state) ? breakColor : offColor)

/** Whether the status has changed. The clocks of the phone and the server may differ a little. */
const isNews = (shown: UserStatus, status: UserStatus) =>
  shown.time_tracking_state !== status.time_tracking_state ||
  Math.abs(Date.parse(shown.status_date) - Date.parse(status.status_date)) > ONE_MINUTE_IN_MILLISECONDS

/** Slides the status out when it changes, and slides the new status in. */
function useSlidingStatus(status: UserStatus) {
  const {width} = useWindowDimensions()
  const [shown, setShown] = useState(status)
  const [x] = useState(() => new Animated.Value(0))
  const isOutdated = isNews(shown, status)

  useEffect(() => {
    const slide = isOutdated
      ? Animated.timing(x, {toValue: -width, duration: 150, useNativeDriver: false})
      : Animated.timing(x, {
          toValue: 0,
          duration: 1000,
          easing: Easing.bezier(0.3, 0.5, 0.05, 1),
          useNativeDriver: false,
        })
    slide.start(({finished}) => {
      if (!finished || !isOutdated) return
      setShown(status)
      announce(getPastTenseVerbsFromStatus(status.time_tracking_state))
    })
    return () => slide.stop()
  }, [isOutdated, status, width, x])

  return {shown: isOutdated ? shown : status, x}
}

function StatusBar({status, entries}: {status: UserStatus; entries?: TimeCardEntry[]}) {
  const {shown, x} = useSlidingStatus(status)
  const now = useNow()
  const state = shown.time_tracking_state
  const isNarrow = useWindowDimensions().width < 360
  const since = getStatusStart(shown, entries)

  const color = getStatusColor(state, {
    onColor: colors.white,
    breakColor: colors.$color_primary_black,
    offColor: colors.$color_primary_black,
  })
  const backgroundColor = getStatusColor(state, {
    onColor: colors.$color_primary_blue,
    breakColor: colors.$color_primary_yellow,
    offColor: colors.$color_gray_200,
  })
  return (
    <Animated.View style={[barStyles.bar, {backgroundColor, transform: [{translateX: x}]}]}>
      {/* Browsers ignore `adjustsFontSizeToFit`, so narrow screens get a smaller text. */}
      <Text
        style={[isNarrow ? typography.textM : typography.textL, {color}]}
        numberOfLines={1}
        adjustsFontSizeToFit
      >
        {hasNoStatus(state) ? (
          <Text style={barStyles.bold}>{"You've never clocked in"}</Text>
        ) : (
          <>
            <Text style={barStyles.bold}>{getPastTenseVerbsFromStatus(state)}</Text>
            {since && !isDateOlderThanAYearAgo(since) && (
              <>
                {' since '}
                <Text style={barStyles.bold}>{formatLastTime(since, now)}</Text>
              </>
            )}
          </>
        )}
      </Text>
    </Animated.View>
  )
}

const barStyles = StyleSheet.create({
  bar: {
    width: '100%',
    height: BAR_HEIGHT,
    marginLeft: -HIDDEN_WIDTH,
    paddingLeft: 16 + HIDDEN_WIDTH,
    paddingRight: 16,
    borderRadius: BAR_HEIGHT / 2,
    justifyContent: 'center',
  },
  bold: typography.bold,
})

const useStyles = surfaceStyles(colors => ({
  caption: {...typography.textM, ...typography.italic, paddingLeft: 16, color: colors.text},
  place: {height: BAR_HEIGHT, marginBottom: -1},
  unknown: {...typography.textL, paddingLeft: 16, color: colors.text},
}))
