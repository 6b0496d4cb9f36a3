import {render, screen} from '@testing-library/react-native'

import {Markdown} from './Markdown'

it('draws what is written, and links only what can be opened safely', () => {
  render(
    <Markdown
      text={`# Rules\n3. **Lock** *out*<br>first\n4. Look\n\n- [x] Done\n\n| Bolt | Nm |\n|-|-|\n| M8 | \`25\` |\n\n[Library](https://corvane.com) [Trap](javascript:alert(1)) 1 < 2 \\* 3`}
    />,
  )
  expect(screen.getByRole('heading')).toHaveTextContent('Rules')
  screen.getByText('3.')
  screen.getByText('4.')
  screen.getByText('Lock out\nfirst')
  screen.getByText('☑')
  screen.getByText('25')
  screen.getByText('Library Trap 1 < 2 * 3')
  expect(screen.getAllByRole('link').map(link => link.props.children)).toEqual([['Library']])
})
