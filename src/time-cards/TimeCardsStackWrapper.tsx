import {QueryClientProvider} from '@tanstack/react-query'
import {SafeAreaProvider} from 'react-native-safe-area-context'

import {BuildConfig} from '@/config/BuildConfig'

import {timeCardsQueryClient} from './queryClient'
import {StageWarning} from './StageWarning'
import {TimeCardsStack} from './TimeCardsStack'

/** The screens of the user's own time card. */
export function TimeCardsStackWrapper() {
  const isStage = BuildConfig.level === 'staging'
  return (
    <QueryClientProvider client={timeCardsQueryClient}>
      {isStage ? (
        <>
          <StageWarning />
          {/* Measures the insets again: below the banner, a screen has no status bar to keep clear of. */}
          <SafeAreaProvider>
            <TimeCardsStack />
          </SafeAreaProvider>
        </>
      ) : (
        <TimeCardsStack />
      )}
    </QueryClientProvider>
  )
}
