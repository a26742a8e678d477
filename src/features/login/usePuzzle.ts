import { computed, ref } from 'vue'
import { checkDragCaptcha, getDragCaptcha, type Track } from '@/api/captcha/common'
import { toast } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { dataOf, Refusal, reportFailure, sayNothing } from '@/utils/request'

interface Finger {
  pageX: number
  pageY: number
}

/**
 * Handles a slider puzzle: the finger drags a piece into the gap of a picture, and the backend checks the recorded
 * movement. `room` returns how far the piece can move. `solved` receives the fields for the SMS code request.
 */
export function usePuzzle(room: () => number, solved: (fields: Record<string, unknown>) => void) {
  const picture = useLoad(() => dataOf(getDragCaptcha()), { immediate: false, renews: false, report: sayNothing })
  const puzzle = computed(() => picture.data)
  const state = computed(() => (picture.failed ? 'failed' : picture.loading || !picture.data ? 'loading' : 'ready'))
  const moveX = ref(0)
  let track: Track | undefined
  let from: Finger = { pageX: 0, pageY: 0 }
  let maxWidth = 0
  let judged: Track

  const verdict = useLoad(() => dataOf(checkDragCaptcha({ id: puzzle.value!.id, data: judged }), {}), {
    immediate: false,
    renews: false,
    onLoad: solved,
    report(failure) {
      if (!(failure instanceof Refusal)) return reportFailure(failure)
      toast('校验失败，请重新验证')
      void load()
    },
  })

  function load() {
    leave()
    moveX.value = 0
    return picture.reload()
  }

  function down(finger: Finger) {
    if (track || state.value !== 'ready') return
    const startTime = new Date()
    const { backgroundImageHeight: bgImageHeight, backgroundImageWidth: bgImageWidth } = puzzle.value!.captcha
    from = finger
    maxWidth = room()
    // The backend takes the first point's time in seconds, all others in milliseconds.
    const trackList: Track['trackList'] = [{ type: 'DOWN', t: startTime.getTime() / 1000, x: 0, y: 0 }]
    track = { bgImageHeight, bgImageWidth, startTime, stopTime: startTime, trackList }
  }

  function move({ pageX, pageY }: Finger) {
    if (!track) return
    moveX.value = Math.min(Math.max(pageX - from.pageX, 0), maxWidth)
    track.trackList.push({ type: 'MOVE', t: Date.now(), x: moveX.value, y: pageY - from.pageY })
  }

  async function up() {
    if (!track) return
    judged = track
    track = undefined
    judged.stopTime = new Date()
    judged.trackList.push({ type: 'UP', t: judged.stopTime.getTime(), x: moveX.value, y: 0 })
    await verdict.reload()
  }

  /** Cancels running requests, so that their late responses are ignored. */
  function leave() {
    picture.cancel()
    verdict.cancel()
    track = undefined
  }

  return { puzzle, state, moveX, load, down, move, up, leave }
}
