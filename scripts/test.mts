import {ensureChromium} from './chromium'
import {quietExpo, run} from './run'

await run('Types', 'npx tsc --noEmit')
await run('Circles', 'npx oxlint --import-plugin -A all -D import/no-cycle --tsconfig tsconfig.json src')
await run('Lint', 'npx eslint . --max-warnings=0 --cache --cache-location node_modules/.cache/eslint/')
await run('Unit tests', 'npx jest')
await run('Browser build', 'npx expo export --platform web', quietExpo)
ensureChromium()
await run('Journeys in the browser', 'npx playwright test')
