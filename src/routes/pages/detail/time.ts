/**
 * Formats the local time that lies `seconds` from now, like '2026-05-01 09:05:00'.
 */
const two = (n: number) => String(n).padStart(2, '0')
export const timeText = (seconds: number) => {
  const d = new Date(Date.now() + seconds * 1000)
  return `${d.getFullYear()}-${two(d.getMonth() + 1)}-${two(d.getDate())} ${two(d.getHours())}:${two(d.getMinutes())}:${two(d.getSeconds())}`
}
