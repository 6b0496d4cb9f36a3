import {Icon as RemixIcon} from '@/components/Icon'
import {Icon} from '@/ui-kit/Icon'

type Props = {name: string; size: number; color: string}

/** Draws an icon of `@/ui-kit`, or of the Remix set if its name begins with "ri-". */
export const DetailIcon = (props: Props) =>
  props.name.startsWith('ri-') ? <RemixIcon {...props} /> : <Icon type="light" {...props} />
