/** The company that makes this app. Some features are only for its staff. */
export const CORVANE_COMPANY_ID = 1854

/** The affiliated rental company. */
export const HALVAST_COMPANY_ID = 6302

/** The survey "Suggest an Improvement" in the in-app messaging service. */
export const IMPROVEMENT_SURVEY_ID = '27244426'
