const {withXcodeProject} = require('expo/config-plugins')

/** The plugin of the push service signs in the name of the team "undefined" when the build names none. */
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
