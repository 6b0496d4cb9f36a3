import {initKernel} from '@/api/Kernel'
import {registerApp} from '@/platform/registerApp'

import App from './App'
import {appName} from './appName'

initKernel()
registerApp(appName.name, App)
