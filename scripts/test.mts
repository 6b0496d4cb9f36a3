import {ensureChromium} from './chromium'
import {quietExpo, run} from './run'

await run('Types', 'npx tsc --noEmit')
await run('Lint', 'npx eslint . --max-warnings=0')
await run('Unit tests', 'npx jest')
await run('Browser build', 'npx expo export --platform web', quietExpo)
ensureChromium()
await run('Journeys in the browser', 'npx playwright test --config e2e/playwright.config.ts')
