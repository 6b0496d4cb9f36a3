const {withXcodeProject} = require('expo/config-plugins')

/** Removes the signing team "undefined", which the push service's plugin writes if APPLE_TEAM_ID is not set. */
module.exports = config =>
  withXcodeProject(config, project => {
    const {modResults: xcode} = project
    const {TargetAttributes} = xcode.getFirstProject().firstProject.attributes
    const settings = Object.values(xcode.pbxXCBuildConfigurationSection()).map(
      ({buildSettings}) => buildSettings ?? {},
    )
    for (const named of [...Object.values(TargetAttributes), ...settings])
      for (const name of ['DevelopmentTeam', 'DEVELOPMENT_TEAM']) if (!named[name]) delete named[name]
    return project
  })
