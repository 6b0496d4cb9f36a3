import {Icon as RemixIcon} from '@/components/Icon'
import {Icon} from '@/ui-kit/Icon'

type Props = {name: string; size: number; color: string}

/** A glyph of the kit, or of the Remix set for what the kit lacks. */
export const DetailIcon = (props: Props) =>
  props.name.startsWith('ri-') ? <RemixIcon {...props} /> : <Icon type="light" {...props} />
