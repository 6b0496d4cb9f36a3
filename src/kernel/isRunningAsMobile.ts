/**
 * Whether this code runs in the mobile app, and not in one of the platform's web sites. The app's own bundler
 * names the platform in every build: the browser build is the mobile app as well.
 */
export const isRunningAsMobile = () => Boolean(process.env.EXPO_OS)
