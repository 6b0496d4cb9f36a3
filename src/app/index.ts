import {registerApp} from '@/platform/registerApp'

import Root from './App'
import {appName} from './appName'

registerApp(appName.name, Root)
