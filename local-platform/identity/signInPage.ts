import type {Data, Person} from '../seed/seed'

const escape = (text: string) => text.replace(/[&<>"']/g, character => `&#${character.charCodeAt(0)};`)

const style = `
  :root { color-scheme: light dark; --ink: #13293d; --soft: #5b6b7b; --line: #d7dee6; --card: #fff; --page: #eef2f6; --accent: #005ac6 }
  @media (prefers-color-scheme: dark) { :root { --ink: #eef2f6; --soft: #a9b6c3; --line: #35414d; --card: #1d262f; --page: #12181e; --accent: #71b1ff } }
  * { box-sizing: border-box }
  body { margin: 0; padding: 24px 16px 48px; background: var(--page); color: var(--ink); font: 16px/1.4 system-ui, sans-serif }
  main { max-width: 480px; margin: 0 auto }
  h1 { font-size: 26px; margin: 8px 0 4px }
  p { margin: 0 0 20px; color: var(--soft) }
  h2 { font-size: 14px; margin: 24px 0 8px; color: var(--soft) }
  button { display: flex; align-items: center; gap: 12px; width: 100%; min-height: 60px; margin: 0 0 8px; padding: 10px 14px; text-align: left; font: inherit; color: inherit; background: var(--card); border: 1px solid var(--line); border-radius: 10px; cursor: pointer }
  button:hover, button:focus-visible { border-color: var(--accent); outline: 2px solid var(--accent); outline-offset: -1px }
  b { display: block } small { color: var(--soft); font-size: 14px }
  .initials { flex: none; display: grid; place-items: center; width: 38px; height: 38px; border-radius: 50%; background: var(--accent); color: var(--card); font-weight: 600; font-size: 14px }
  .cancel { justify-content: center; margin-top: 24px; background: none; color: var(--accent); font-weight: 600 }
`

function personButton({user_id, first_name, last_name}: Person, role = '') {
  return `<button name="person" value="${user_id}">
    <span class="initials" aria-hidden="true">${escape(first_name[0] + last_name[0])}</span>
    <span><b>${escape(`${first_name} ${last_name}`)}</b><small>${escape(role)}</small></span>
  </button>`
}

/** Returns the sign-in page. One click on a person signs in. The click sends the parameters of `request` again. */
export function signInPage({users, roles}: Data, request: URLSearchParams) {
  const people = [...users.values()].filter(user => roles.has(user.user_id))
  const companies = [...new Set(people.map(person => person.company.name))]
  const fields = [...request]
    .map(([name, value]) => `<input type="hidden" name="${escape(name)}" value="${escape(value)}">`)
    .join('')
  const groups = companies.map(
    company =>
      `<h2>${escape(company)}</h2>` +
      people
        .filter(person => person.company.name === company)
        .map(person => personButton(person, roles.get(person.user_id)))
        .join(''),
  )
  return `<!doctype html>
<html lang="en">
<head>
  <meta charset="utf-8"><meta name="viewport" content="width=device-width, initial-scale=1">
  <title>Sign in to Ambrel</title>
  <link rel="icon" href="data:,">
  <style>${style}</style>
</head>
<body>
  <main>
    <h1>Sign in to Ambrel</h1>
    <p>Choose who you are. These people exist only on this computer.</p>
    <form action="authorize">
      ${fields}${groups.join('')}
      <button class="cancel" name="person" value="">Cancel</button>
    </form>
  </main>
</body>
</html>`
}
