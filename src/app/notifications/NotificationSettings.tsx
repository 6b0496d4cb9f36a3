import {use, useState} from 'react'
import {ActivityIndicator, List} from 'react-native-paper'
import {SafeAreaView} from 'react-native-safe-area-context'
import {styled} from 'styled-components/native'

import {refusalOf} from '@/api/request/ApiError'
import {useUpdateWorkOrderSubscriptions} from '@/api/work-order-service/useUpdateWorkOrderSubscriptions'
import {useWorkOrderSubscriptions} from '@/api/work-order-service/useWorkOrderSubscriptions'
import {TryAgain} from '@/components/TryAgain'
import {useLeaveScreen} from '@/components/useLeaveScreen'
import {useOneAtATime} from '@/components/useOneAtATime'
import {useLaunchDarklyContext} from '@/flags/LaunchDarklyProvider'
import {Button} from '@/ui-kit/Button'
import {colors, hexToRgba} from '@/ui-kit/colors'
import {COLUMN} from '@/ui-kit/column'
import {TOAST_DURATION, TOAST_POSITION} from '@/ui-kit/toast/toastOptions'
import {ToastContext} from '@/ui-kit/toast/ToastProvider'

import {NotificationTypeRow} from './NotificationTypeRow'
import {canSave, isSame, type NotificationType, type Subscriptions, without} from './notificationTypes'

const LOAD_FAILED =
  'There was a problem fetching work order subscriptions. Please contact customer support if this issue persists.'
const UPDATE_FAILED = 'There was an error updating the subscriptions'

const StyledScrollView = styled.ScrollView.attrs({
  contentContainerStyle: COLUMN,
  keyboardShouldPersistTaps: 'handled', // for the branch picker, which has a search
})`
  flex: 1;
`
const StyledActivityIndicator = styled(ActivityIndicator)`
  flex: 1;
`
const StyledViewSaveBar = styled(SafeAreaView)`
  align-self: center;
  width: 100%;
  max-width: 720px;
  padding: ${({theme}) => theme.spacing.md}px 96px; /* beside the home button */
`

function useOutcomeToasts() {
  const toast = use(ToastContext)
  return {
    ...toast,
    showError: (message: string) =>
      toast.show({
        message,
        duration: TOAST_DURATION.LONG,
        position: TOAST_POSITION.CENTER,
        iconName: 'times-circle',
        iconSize: '70',
        iconType: 'light',
        toastContainerStyle: {backgroundColor: hexToRgba(colors.feedbackCvRed500, 0.85)},
      }),
  }
}

/** Lets the signed-in user choose which notifications about work orders they get. */
export function NotificationSettings() {
  const {flags} = useLaunchDarklyContext()
  const toast = useOutcomeToasts()
  const {
    data: loaded,
    isLoading,
    refetch,
  } = useWorkOrderSubscriptions({onError: () => toast.showError(LOAD_FAILED)})
  // The user's unsaved changes. They are kept apart, because the other settings may change elsewhere.
  const [changes, setChanges] = useState<Subscriptions>({})
  const {run} = useOneAtATime()
  const {mutate, isLoading: isSaving} = useUpdateWorkOrderSubscriptions(
    {},
    {
      onError: error => toast.showError(refusalOf(error) ?? UPDATE_FAILED),
      onSuccess: saved => {
        setChanges(current => without(current, saved))
        void refetch()
        toast.showSuccess({
          message: 'Success!',
          iconSize: '72',
          iconType: 'solid',
          toastContainerStyle: {backgroundColor: colors.$color_primary_green},
        })
      },
    },
  )
  const edit = {...loaded, ...changes}
  useLeaveScreen(loaded !== undefined && !isSame(loaded, edit), 'Discard your changes?', isSaving)

  const loadAgain = () => {
    toast.hide()
    void refetch()
  }

  if (isLoading) return <StyledActivityIndicator size="large" accessible accessibilityLabel="Loading" />
  if (!loaded) return <TryAgain text="The notification settings could not be loaded." onPress={loadAgain} />

  const shownTypes: NotificationType[] = flags?.['enable-wo-subscriptions-branch-create-wo']
    ? ['BRANCH_CREATE_WORK_ORDER', 'WORK_ORDER_USER_ASSIGNMENT']
    : ['WORK_ORDER_USER_ASSIGNMENT']
  const hasTypes = Object.keys(loaded).length > 0

  const save = () => {
    toast.showLoading({message: 'Updating'})
    return mutate(changes)
  }
  return (
    <>
      <StyledScrollView>
        <List.Subheader>
          {hasTypes ? 'Work Order Notification Preferences' : 'No subscriptions could be found'}
        </List.Subheader>
        {hasTypes &&
          shownTypes.map(type => (
            <NotificationTypeRow
              key={type}
              notificationTypeName={type}
              subscription={edit[type] ?? {enabled_channels: []}}
              onChange={subscription => setChanges({...changes, [type]: subscription})}
            />
          ))}
      </StyledScrollView>
      <StyledViewSaveBar edges={['bottom', 'left', 'right']}>
        <Button
          title="Save"
          size="large"
          pending={isSaving}
          disabled={isSaving || isLoading || !canSave(loaded, edit, shownTypes)}
          onPress={() => void run(save)}
        />
      </StyledViewSaveBar>
    </>
  )
}
