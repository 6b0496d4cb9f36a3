/**
 * Whether this code runs in the mobile app, and not in one of the platform's web sites. The browser build also counts
 * as the mobile app: the app's bundler sets EXPO_OS in every build.
 */
export const isRunningAsMobile = () => Boolean(process.env.EXPO_OS)
