/** The maker's own company: some features are meant for its staff alone. */
export const CORVANE_COMPANY_ID = 1854

/** The affiliated rental company. */
export const HALVAST_COMPANY_ID = 6302

/** "Suggest an Improvement", a survey of the in-app messaging service. */
export const IMPROVEMENT_SURVEY_ID = '27244426'
