import {isRefusal, refusalOf} from '@/api/request/ApiError'
import {Notice} from '@/components/Notice'
import {TryAgain} from '@/components/TryAgain'

type Props = {failure: unknown; reload: () => unknown}

const NOT_LOADED = 'The work order could not be loaded.'

/**
 * Shown if a work order can't be loaded. After a refusal, the user can't try again, because the
 * server would refuse again.
 */
export const WorkOrderFailure = ({failure, reload}: Props) =>
  isRefusal(failure) ? (
    <Notice text={refusalOf(failure) ?? NOT_LOADED} />
  ) : (
    <TryAgain text={NOT_LOADED} onPress={() => void reload()} />
  )
