/** A browser may draw text before the font has come, and would take a serif one without the rest. */
export const FONT_FAMILY = 'Roboto, system-ui, "Helvetica Neue", Arial, sans-serif'
