// Creates the demo's videos from its pictures. Needs ffmpeg. The videos are committed, so run this only after changes.
import { execFileSync } from 'node:child_process'
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { runnerImport } from 'vite'

const { clips, films, streamed } = (await runnerImport('./demo/clips.ts')).module
const { pictureAsPng } = (await runnerImport('./demo/pictures.ts')).module
const ffmpeg = (...args) => execFileSync('ffmpeg', ['-y', '-v', 'error', ...args], { stdio: 'inherit' })
const folder = mkdtempSync(join(tmpdir(), 'clips-'))

// A film with the same name as a clip would replace it, since `films` is spread last.
for (const [name, { cover, seconds, width, height, tone }] of Object.entries({ ...clips, ...films })) {
  const still = join(folder, `${name}.png`)
  // The still is 48 pixels wider and higher than the video, which leaves the crop below room to
  // move.
  writeFileSync(still, await pictureAsPng(cover, width + 48, height + 48))
  // The crop's corner swings by at most 22 pixels around 24, so it stays between 2 and 46 and
  // never leaves the still.
  const sway = `[0]crop=${width}:${height}:24+22*sin(t*2):24+22*cos(t*1.3),format=yuv420p[picture]`
  const options = `-map [picture] -map 1 -t ${seconds} -af volume=0.5,tremolo=2:0.9 -c:v libx264 -profile:v main -preset veryslow
    -crf 29 -g 30 -c:a aac -b:a 16k -movflags +faststart -map_metadata -1`
  // The looped picture and the tone have no end of their own, so `-t` ends the video. At 15 frames
  // per second, `-g 30` gives a key frame at least every 2 seconds.
  ffmpeg(
    ...['-loop', '1', '-framerate', '15', '-i', still],
    ...['-f', 'lavfi', '-i', `sine=${tone}:sample_rate=22050`, '-filter_complex', sway],
    ...options.split(/\s+/),
    `demo/clips/${name}.mp4`,
  )
}

// Copies some of these videos into the formats of live streams.
for (const [file, options] of Object.entries(streamed)) {
  // Reads the finished MP4 files, so this must follow the loop above. A file `a.m3u8` would be
  // made from `a.mp4`, without encoding again.
  const from = `demo/clips/${file.split('.')[0]}.mp4`
  ffmpeg('-i', from, '-c', 'copy', ...options.split(' '), `demo/clips/${file}`)
}
rmSync(folder, { recursive: true })
