import {registerApp} from '@/platform/registerApp'
import {clearTemporaryPhotos} from '@/platform/temporaryPhotos'

import Root from './App'
import {appName} from './appName'

// What can't be deleted now is deleted at the next start.
clearTemporaryPhotos().catch(() => {})
registerApp(appName.name, Root)
