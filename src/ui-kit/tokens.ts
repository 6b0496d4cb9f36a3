/** The design tokens of the kit. Sizes are in density-independent points. */

export const BASE_UNIT = 4

export const SPACING = {
  $spacing_base: BASE_UNIT,
  $spacing_2: 2 * BASE_UNIT,
  $spacing_3: 3 * BASE_UNIT,
  $spacing_4: 4 * BASE_UNIT,
  $spacing_6: 6 * BASE_UNIT,
  $spacing_8: 8 * BASE_UNIT,
  $spacing_10: 10 * BASE_UNIT,
  $spacing_12: 12 * BASE_UNIT,
  $spacing_16: 16 * BASE_UNIT,
} as const

export const BREAKPOINTS = {
  $breakpoint_xxs: 320,
  $breakpoint_xs: 568,
  $breakpoint_s: 768,
  $breakpoint_m: 1024,
  $breakpoint_l: 1280,
  $breakpoint_xl: 1440,
} as const

export const COLORS = {
  $color_primary_blue: 'rgba(0,110,243,1)',
  $color_primary_green: 'rgba(0,203,134,1)',
  $color_primary_red: 'rgba(218,52,77,1)',
  $color_primary_yellow: 'rgba(252,221,106,1)',
  $color_primary_black: 'rgba(4,17,34,1)',
  $color_primary_white: 'rgba(255,255,255,1)',
  $color_gray_50: 'rgba(247,250,253,1)',
  $color_gray_75: 'rgba(242,245,247,1)',
  $color_gray_100: 'rgba(221,227,232,1)',
  $color_gray_200: 'rgba(196,204,211,1)',
  $color_gray_300: 'rgba(171,180,190,1)',
  $color_gray_400: 'rgba(146,157,169,1)',
  $color_gray_500: 'rgba(121,134,148,1)',
  $color_gray_600: 'rgba(98,111,126,1)',
  $color_gray_700: 'rgba(75,88,103,1)',
  $color_gray_800: 'rgba(52,65,80,1)',
  $color_gray_900: 'rgba(29,43,57,1)',
} as const

export const ICON_SIZES = {
  $icon_size_8: 32,
  $icon_size_6: 24,
  $icon_size_5: 20,
  $icon_size_4: 16,
  $icon_size_3: 12,
} as const

/** The icon that belongs to each token. `remixGlyph` returns the path of such an icon. */
export const ICONS = {
  $icon_add_circle_fill: 'addCircleFill',
  $icon_add_circle_line: 'addCircleLine',
  $icon_add_fill: 'addFill',
  $icon_alert_fill: 'alertFill',
  $icon_alert_line: 'alertLine',
  $icon_arrow_down_fill: 'arrowDownSFill',
  $icon_arrow_down_line: 'arrowDownLine',
  $icon_arrow_left_line: 'arrowLeftLine',
  $icon_arrow_right_line: 'arrowRightLine',
  $icon_arrow_up_fill: 'arrowUpSFill',
  $icon_arrow_up_line: 'arrowUpLine',
  $icon_building_fill: 'building4Fill',
  $icon_building_line: 'building4Line',
  $icon_calendar_fill: 'calendarFill',
  $icon_calendar_line: 'calendarLine',
  $icon_check_circle_fill: 'checkboxCircleFill',
  $icon_check_circle_line: 'checkboxCircleLine',
  $icon_check_double_line: 'checkDoubleFill',
  $icon_check_line: 'checkLine',
  $icon_chevron_down_line: 'arrowDownSLine',
  $icon_chevron_left_line: 'arrowLeftSLine',
  $icon_chevron_right_line: 'arrowRightSLine',
  $icon_chevron_up_line: 'arrowUpSLine',
  $icon_close_circle_fill: 'closeCircleFill',
  $icon_close_circle_line: 'closeCircleLine',
  $icon_close_fill: 'closeFill',
  $icon_delete_bin_fill: 'deleteBin7Fill',
  $icon_delete_bin_line: 'deleteBin7Line',
  $icon_download_line: 'download2Line',
  $icon_error_warning_fill: 'errorWarningFill',
  $icon_error_warning_line: 'errorWarningLine',
  $icon_export_line: 'downloadLine',
  $icon_filter_fill: 'filterFill',
  $icon_filter_line: 'filterLine',
  $icon_fullscreen_exit_fill: 'fullscreenExitFill',
  $icon_fullscreen_fill: 'fullscreenFill',
  $icon_import_line: 'uploadLine',
  $icon_indeterminate_circle_fill: 'indeterminateCircleFill',
  $icon_indeterminate_circle_line: 'indeterminateCircleLine',
  $icon_information_fill: 'informationFill',
  $icon_information_line: 'informationLine',
  $icon_list_unordered: 'listUnordered',
  $icon_mail_check_fill: 'mailCheckFill',
  $icon_mail_check_line: 'mailCheckLine',
  $icon_mail_close_fill: 'mailCloseFill',
  $icon_mail_close_line: 'mailCloseLine',
  $icon_map_fill: 'mapFill',
  $icon_map_line: 'map2Line',
  $icon_menu_fill: 'menu2Line',
  $icon_more_fill: 'moreFill',
  $icon_navigation_fill: 'navigationFill',
  $icon_navigation_line: 'navigationLine',
  $icon_pencil_fill: 'pencilFill',
  $icon_pencil_line: 'pencilLine',
  $icon_printer_fill: 'printerFill',
  $icon_printer_line: 'printerLine',
  $icon_question_fill: 'questionFill',
  $icon_question_line: 'questionLine',
  $icon_refresh_fill: 'refreshFill',
  $icon_refresh_line: 'refreshLine',
  $icon_save_fill: 'saveFill',
  $icon_save_line: 'saveLine',
  $icon_search_line: 'searchLine',
  $icon_send_plane_fill: 'sendPlaneFill',
  $icon_send_plane_line: 'sendPlaneLine',
  $icon_settings_fill: 'settings3Fill',
  $icon_settings_line: 'settings3Line',
  $icon_truck_fill: 'truckFill',
  $icon_truck_line: 'truckLine',
  $icon_user_fill: 'accountCircleFill',
  $icon_user_line: 'accountCircleLine',
  $icon_timer_flash_fill: 'timerFlashFill',
  $icon_timer_flash_line: 'timerFlashLine',
} as const

export const ICONOGRAPHY = {...ICONS, ...ICON_SIZES} as const

export const FONT_FAMILIES = {$text_font_family_regular: 'Roboto'} as const

export const FONT_WEIGHTS = {
  $text_font_weight_regular: 400,
  $text_font_weight_semi_bold: 500,
  $text_font_weight_bold: 700,
} as const

export const TYPE_STYLES = {
  $text_xxl: {font_size: 32, line_height: 40, letter_spacing: 0},
  $text_xl: {font_size: 24, line_height: 32, letter_spacing: 0.08},
  $text_l: {font_size: 20, line_height: 28, letter_spacing: 0.16},
  $text_m: {font_size: 16, line_height: 24, letter_spacing: 0.24},
  $text_s: {font_size: 14, line_height: 20, letter_spacing: 0.32},
  $text_xs: {font_size: 12, line_height: 16, letter_spacing: 0.32},
} as const

export const TYPOGRAPHY = {...FONT_FAMILIES, ...FONT_WEIGHTS, ...TYPE_STYLES} as const
