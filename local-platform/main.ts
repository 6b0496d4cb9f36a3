import {startLocalPlatform} from './server'

const port = Number(process.env.LOCAL_PLATFORM_PORT ?? 4000)

startLocalPlatform({port, machinesMove: true}).then(
  ({url}) => console.log(`The local platform listens at ${url}`),
  (error: Error) => {
    console.error(`The local platform could not start: ${error.message}`)
    process.exit(1)
  },
)
