import {marked, type Token, type Tokens} from 'marked'
import type {ReactNode} from 'react'
import {Platform, StyleSheet, Text, type TextProps, View} from 'react-native'

import {surfaceStyles} from '@/ui-kit/surface'
import {openUrl} from '@/utils/openUrl'

import {LinkText} from './LinkText'
import {MarkdownPicture} from './MarkdownPicture'
import {childrenOf, decode, nameOf, readHtml, splitAtPictures} from './markdownTokens'

type Styles = ReturnType<typeof useStyles>

const CAN_BE_OPENED = /^(https?|mailto|tel):/i
const HEADING_SIZES = [24, 20, 18]
/** iPhones have their own name for the monospace font. */
const MONOSPACE = Platform.OS === 'ios' ? 'ui-monospace' : 'monospace'

/** Draws the content of a line, such as bold words and links. */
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
      case 'link': {
        const url = decode(token.href)
        if (!CAN_BE_OPENED.test(url)) return content
        return (
          <LinkText key={key} url={url} onPress={() => openUrl(url)}>
            {content}
          </LinkText>
        )
      }
      case 'br':
        return '\n'
      case 'html':
        return /^<br/i.test(token.raw) && '\n'
      default:
        return childrenOf(token) ? content : 'text' in token && decode(token.text)
    }
  })
}

type LineProps = TextProps & {tokens: Token[]; styles: Styles}

/** Draws a line. Its pictures stand between the texts: inside a text, they couldn't adapt to the page's width. */
const Line = ({tokens, styles, style, ...textProps}: LineProps) =>
  splitAtPictures(tokens).map((piece, key) => {
    if (Array.isArray(piece)) {
      return (
        <Text key={key} {...textProps} style={[styles.text, style]}>
          {drawInline(piece, styles)}
        </Text>
      )
    }
    return <MarkdownPicture key={key} uri={decode(piece.href)} text={nameOf(piece)} textStyle={styles.text} />
  })

/** Returns the mark before a list entry: a box, a number or a dot. */
function markOf({ordered, start, items}: Tokens.List, index: number) {
  const {task, checked} = items[index]
  if (task) return checked ? '☑' : '☐'
  return ordered ? `${Number(start) + index}.` : '•'
}

const drawBlocks = (tokens: Token[], styles: Styles): ReactNode =>
  tokens.map((token, key) => <Block key={key} token={token} styles={styles} />)

function Block({token, styles}: {token: Token; styles: Styles}): ReactNode {
  const tokens = childrenOf(token) ?? [token]
  switch (token.type) {
    case 'space':
    case 'def':
    case 'checkbox':
      return null
    case 'html':
      return readHtml(token.text).map((line, key) => <Line key={key} tokens={[line]} styles={styles} />)
    case 'heading':
      return (
        <Line
          role="heading"
          aria-level={token.depth}
          style={[styles.strong, {fontSize: HEADING_SIZES[token.depth - 1] ?? 16}]}
          tokens={tokens}
          styles={styles}
        />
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
                <View key={column} style={styles.cell}>
                  <Line
                    style={[cell.header && styles.strong, {textAlign: cell.align ?? 'left'}]}
                    tokens={cell.tokens}
                    styles={styles}
                  />
                </View>
              ))}
            </View>
          ))}
        </View>
      )
    }
    default:
      return <Line tokens={tokens} styles={styles} />
  }
}

/** Draws a text that is written in Markdown. */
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
  code: {fontFamily: MONOSPACE},
  rule: {height: StyleSheet.hairlineWidth, backgroundColor: colors.border},
  quote: {gap: 12, paddingLeft: 12, borderLeftWidth: 3, borderLeftColor: colors.border},
  row: {flexDirection: 'row', gap: 8},
  item: {flex: 1, gap: 8},
  tableRow: {flexDirection: 'row'},
  cell: {flex: 1, padding: 6, borderWidth: StyleSheet.hairlineWidth, borderColor: colors.border},
}))
