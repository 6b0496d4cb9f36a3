import {ApiError} from '@/api/request/ApiError'
import {parseAnswer} from '@/api/request/parseAnswer'

import {safeGuardTexts} from './requests'

/** No code of the app uses these functions: `request` in requests.ts does the same for every request of time cards. */

export function validateResponse(response: Response) {
  if (!response.ok) throw new ApiError(response.statusText, response.status)
  return response
}

export const safeGuardResponse = <Answer>(text: string) => safeGuardTexts(parseAnswer(text)) as Answer
