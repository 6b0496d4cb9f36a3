import {quietExpo, run} from './run'

const bundle = (platform: 'ios' | 'android') =>
  run(
    `Bundle for ${platform}`,
    `npx expo export:embed --platform ${platform} --dev false --minify false --entry-file src/app/index.ts --bundle-output phone/build/${platform}.js`,
    {...quietExpo, EXPO_OVERRIDE_METRO_CONFIG: 'phone/metro.config.js'},
  )

await Promise.all([bundle('ios'), bundle('android')])
await run('A walk through the app on both phones', 'npx playwright test -c phone')
