import { subjects } from './areas/works/subjects'

const clip = (name: string, picture: string, tone: number, { seconds = 6, width = 360, height = 640 } = {}) => ({
  url: `/img/clip/${name}.mp4`,
  cover: `/img/${width > height ? 'cover' : 'poster'}/${picture}.svg`,
  seconds,
  width,
  height,
  /** Pitch of the sound, in hertz. */
  tone,
})

const WIDE = { width: 640, height: 360 }

/** Videos in `demo/clips/`. After a change here, run `node scripts/clips.mjs` to create them again. */
export const clips = {
  orchard: clip('orchard', 'red-apple-rose', 262),
  tea: clip('tea', 'teapot-mint', 294),
  honey: clip('honey', 'honey-pot-yellow', 330),
  fish: clip('fish', 'fish-sky', 392),
  lantern: clip('lantern', 'red-paper-lantern-peach', 440),
  field: clip('field', 'tractor-green', 523, WIDE),
  /** Landscape, and long enough for ads that must be watched for some seconds. */
  tour: clip('tour', 'house-with-garden-blue', 349, { ...WIDE, seconds: 25 }),
}

const SMALL = { seconds: 4, width: 270, height: 480 }

/** A short video for each subject of the members' works, by the name of its picture. */
export const films = Object.fromEntries(
  subjects.map(({ picture }, at) => [picture, clip(picture, picture, 262 + 9 * at, SMALL)]),
)

const SEGMENTS = '-movflags frag_keyframe+empty_moov+default_base_moof'

/** Copies of clips for the live rooms, with the ffmpeg options that create them. */
export const streamed = {
  'orchard.live.mp4': SEGMENTS,
  'fish.live.mp4': SEGMENTS,
  'lantern.flv': '-flvflags add_keyframe_index',
}
