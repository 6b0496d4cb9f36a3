/** A gateway's own web page. Its type doesn't tell: some real answers are sent as text/html too. */
export const isPage = (text: string) => /^\s*<(!doctype|html)/i.test(text)
