/**
 * Whether an answer is the web page of a gateway, not the real answer. The content type does not tell: some real
 * answers are sent as text/html too.
 */
export const isHtmlPage = (text: string) => /^\s*<(!doctype|html)/i.test(text)
