import type {PhotoUpload} from '@/store/photoUploads'

/** Returns what to tell the user after failed uploads. The app doesn't try again by itself after a refusal. */
export const whatNext = (failed: Pick<PhotoUpload, 'isRefused'>[], tryAgain: string) =>
  failed.some(({isRefused}) => isRefused) ? tryAgain : 'Ambrel keeps trying.'

/** Tells how the uploads of a work order's photos are going. `tryAgain` tells users what they can do after a refusal. */
export function describeUploads(uploads: PhotoUpload[], tryAgain: string) {
  const failed = uploads.filter(({status}) => status === 'error')
  if (failed.length > 0)
    return `${failed.length} of your photos could not be uploaded. ${whatNext(failed, tryAgain)}`
  const haveArrived = uploads.every(({status}) => status === 'finished')
  return haveArrived
    ? 'Your photos are uploaded. They will be shown here soon.'
    : 'Your photos are being uploaded.'
}
