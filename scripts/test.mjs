import { installChromium, installPackages, run } from './install.mjs'

installPackages()
installChromium()
for (const step of ['formatted', 'types', 'lint', 'unit', 'build', 'journeys']) {
  console.log(`\n== ${step}`)
  run('npm', ['run', '--silent', step])
}
