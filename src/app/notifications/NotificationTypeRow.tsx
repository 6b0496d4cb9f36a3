import {useState} from 'react'
import {Text} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {BranchPicker} from '@/components/branch-picker/BranchPicker'
import {DetailLineItem} from '@/components/DetailLineItem'
import {Checkbox} from '@/ui-kit/Checkbox'

import {
  getFriendlyNotificationTypeName,
  getHelperText,
  type NotificationType,
  type Subscription,
} from './notificationTypes'

type Props = {
  notificationTypeName: NotificationType
  subscription: Subscription
  onChange: (subscription: Subscription) => void
}

const StyledViewRow = styled.View`
  padding: ${({theme}) => theme.spacing.md}px 0px;
  border-bottom-width: 1px;
  border-bottom-color: ${({theme}) => theme.colors.outlineVariant};
`
const StyledViewTexts = styled.View`
  gap: ${({theme}) => theme.spacing.xs}px;
  padding: 0px ${({theme}) => theme.spacing.md}px;
`

// The checkbox keeps 5 % free at each side. The negative margin removes that: 5.5556 % here are 5 % of the wider view.
const StyledViewCheckbox = styled.View`
  margin: 0px -5.5556%;
`

const branchCount = ({length}: number[]) =>
  length === 0 ? 'Select' : length === 1 ? '1 Branch' : `${length} Branches`

/** Lets the user change one kind of notification: whether it is sent to the phone, and for which branches. */
export function NotificationTypeRow({notificationTypeName, subscription, onChange}: Props) {
  const [isPickerOpen, setIsPickerOpen] = useState(false)
  const {enabled_channels: channels = [], branch_ids: branchIds = []} = subscription
  const hasPush = channels.includes('push')
  const hasBranches = notificationTypeName === 'BRANCH_CREATE_WORK_ORDER'

  const togglePush = () =>
    onChange({
      ...subscription,
      enabled_channels: hasPush ? channels.filter(channel => channel !== 'push') : [...channels, 'push'],
    })

  return (
    <StyledViewRow>
      <StyledViewTexts>
        <Text variant="titleMedium">{getFriendlyNotificationTypeName(notificationTypeName)}</Text>
        <Text>{getHelperText(notificationTypeName)}</Text>
        <StyledViewCheckbox>
          <Checkbox name="Mobile App / Push" checked={hasPush} onPress={togglePush} />
        </StyledViewCheckbox>
      </StyledViewTexts>
      {hasBranches && hasPush && (
        <BranchPicker.BranchPickerModal
          multiSelect
          isVisible={isPickerOpen}
          closeModal={() => setIsPickerOpen(false)}
          selectedBranches={branchIds}
          setSelectedBranches={branches =>
            onChange({...subscription, branch_ids: branches.map(({branch_id}) => branch_id)})
          }
          toggle={() => (
            <DetailLineItem
              label="Branch (required)"
              value={branchCount(branchIds)}
              valueTitleNumberOfLines={1}
              hideBottomBorder
              onPress={() => setIsPickerOpen(true)}
            />
          )}
        />
      )}
    </StyledViewRow>
  )
}
