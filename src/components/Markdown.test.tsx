import {render, screen} from '@testing-library/react-native'
import {Image} from 'react-native'

import {Markdown} from './Markdown'

it('renders Markdown, and links only safe addresses', () => {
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

it('shows the text of HTML without its tags, and decodes entities', () => {
  render(
    <Markdown
      text={`<!-- draft --><div>\n<p>Oil &amp; <b>filters</b></p>\n<ul><li>5 &lt; 6</li><li>90&#176;</li></ul>\n</div>\n\nTom &amp; Ann&#x27;s [trap](javascript&#58;alert) \`&amp;\``}
    />,
  )
  for (const text of ['Oil & filters', '5 < 6', '90°', "Tom & Ann's trap &amp;"]) screen.getByText(text)
  expect(screen.queryByRole('link')).toBeNull()
})

it('shows images from https addresses, and only the names of other images', async () => {
  const getSize = jest.spyOn(Image, 'getSize').mockImplementation((uri, show, fail) => {
    if (uri.includes('lost')) fail?.(new Error('404'))
    else show(3000, 1500)
  })
  render(
    <Markdown
      text={`Before ![Pump](https://cdn.test/pump.png?a=1&amp;b=2) after\n\n<p><img alt="Valve" src='https://cdn.test/valve.png'></p>\n\n[![Plan](https://cdn.test/plan.png)](https://cdn.test/plan.pdf)\n\n![Gone](https://cdn.test/lost.png) ![Secret](file:///data/secret.png) ![Inline](data:image/png;base64,AAAA)`}
    />,
  )
  const pictures = screen.getAllByRole('image')
  expect(pictures.map(({props}) => [props.accessibilityLabel, props.source.uri])).toEqual([
    ['Pump', 'https://cdn.test/pump.png?a=1&b=2'],
    ['Valve', 'https://cdn.test/valve.png'],
    ['Plan', 'https://cdn.test/plan.png'],
  ])
  for (const text of ['Before', 'after', 'Gone', 'Secret', 'Inline']) screen.getByText(text)
  expect(screen.getByRole('link')).toHaveTextContent('Plan')
  expect(getSize.mock.calls.every(([uri]) => uri.startsWith('https:'))).toBe(true)
})
