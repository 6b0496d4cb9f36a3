import {marked, type Token, type Tokens} from 'marked'
import type {ReactNode} from 'react'
import {StyleSheet, Text, View} from 'react-native'

import {surfaceStyles} from '@/ui-kit/surface'
import {openUrl} from '@/utils/openUrl'

import {LinkText} from './LinkText'

type Styles = ReturnType<typeof useStyles>

const CAN_BE_OPENED = /^(https?|mailto|tel):/i
const HEADING_SIZES = [24, 20, 18]

const ENTITIES: Record<string, string> = {amp: '&', lt: '<', gt: '>', quot: '"', apos: "'", nbsp: '\u00a0'}

/** The lexer leaves them to browsers. */
const decode = (text: string) =>
  text.replace(/&(?:#(\d+)|(\w+));/g, (whole, code, name) =>
    code ? String.fromCodePoint(Number(code)) : (ENTITIES[name] ?? whole),
  )

const childrenOf = (token: Token) => ('tokens' in token ? token.tokens : undefined)

/** What stands within a line. */
function drawInline(tokens: Token[] = [], styles: Styles): ReactNode {
  return tokens.map((token, key) => {
    const content = drawInline(childrenOf(token), styles)
    switch (token.type) {
      case 'strong':
      case 'em':
      case 'del':
        return (
          <Text key={key} style={styles[token.type]}>
            {content}
          </Text>
        )
      case 'codespan':
        return (
          <Text key={key} style={styles.code}>
            {token.text}
          </Text>
        )
      case 'link':
        if (!CAN_BE_OPENED.test(token.href)) return content
        return (
          <LinkText key={key} url={token.href} onPress={() => openUrl(token.href)}>
            {content}
          </LinkText>
        )
      case 'image':
        if (!CAN_BE_OPENED.test(token.href)) return token.text
        return (
          <LinkText key={key} url={token.href} onPress={() => openUrl(token.href)}>
            {token.text || 'Picture'}
          </LinkText>
        )
      case 'br':
        return '\n'
      case 'html':
        return /^<br/i.test(token.raw) && '\n'
      default:
        return childrenOf(token) ? content : 'text' in token && decode(token.text)
    }
  })
}

/** What stands before an entry. */
function markOf({ordered, start, items}: Tokens.List, index: number) {
  const {task, checked} = items[index]
  if (task) return checked ? '☑' : '☐'
  return ordered ? `${Number(start) + index}.` : '•'
}

const drawBlocks = (tokens: Token[], styles: Styles): ReactNode =>
  tokens.map((token, key) => <Block key={key} token={token} styles={styles} />)

function Block({token, styles}: {token: Token; styles: Styles}): ReactNode {
  const line = () => drawInline(childrenOf(token) ?? [token], styles)
  switch (token.type) {
    case 'space':
    case 'def':
    case 'checkbox':
      return null
    case 'html': {
      const words = token.text.replace(/<!--.*?-->|<[^>]*>/gs, '').trim()
      return words ? <Text style={styles.text}>{decode(words)}</Text> : null
    }
    case 'heading':
      return (
        <Text
          role="heading"
          aria-level={token.depth}
          style={[styles.text, styles.strong, {fontSize: HEADING_SIZES[token.depth - 1] ?? 16}]}
        >
          {line()}
        </Text>
      )
    case 'hr':
      return <View style={styles.rule} />
    case 'code':
      return <Text style={[styles.text, styles.code]}>{token.text}</Text>
    case 'blockquote':
      return <View style={styles.quote}>{drawBlocks(token.tokens ?? [], styles)}</View>
    case 'list':
      return (token as Tokens.List).items.map((item, index) => (
        <View key={index} style={styles.row}>
          <Text style={styles.text}>{markOf(token as Tokens.List, index)}</Text>
          <View style={styles.item}>{drawBlocks(item.tokens, styles)}</View>
        </View>
      ))
    case 'table': {
      const {header, rows} = token as Tokens.Table
      return (
        <View>
          {[header, ...rows].map((cells, index) => (
            <View key={index} style={styles.tableRow}>
              {cells.map((cell, column) => (
                <Text
                  key={column}
                  style={[
                    styles.text,
                    styles.cell,
                    cell.header && styles.strong,
                    {textAlign: cell.align ?? 'left'},
                  ]}
                >
                  {drawInline(cell.tokens, styles)}
                </Text>
              ))}
            </View>
          ))}
        </View>
      )
    }
    default:
      return <Text style={styles.text}>{line()}</Text>
  }
}

/** A text that was written in Markdown. */
export function Markdown({text}: {text: string}) {
  const styles = useStyles()
  return <View style={styles.blocks}>{drawBlocks(marked.lexer(text), styles)}</View>
}

const useStyles = surfaceStyles(colors => ({
  blocks: {gap: 12},
  text: {color: colors.text, fontSize: 16},
  strong: {fontWeight: '700'},
  em: {fontStyle: 'italic'},
  del: {textDecorationLine: 'line-through'},
  code: {fontFamily: 'monospace'},
  rule: {height: StyleSheet.hairlineWidth, backgroundColor: colors.border},
  quote: {gap: 12, paddingLeft: 12, borderLeftWidth: 3, borderLeftColor: colors.border},
  row: {flexDirection: 'row', gap: 8},
  item: {flex: 1, gap: 8},
  tableRow: {flexDirection: 'row'},
  cell: {flex: 1, padding: 6, borderWidth: StyleSheet.hairlineWidth, borderColor: colors.border},
}))
