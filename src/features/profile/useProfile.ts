/*
 * Holds the state of the personal page: the rows from the platform's setting, the member's record
 * and the ways to change them. A tap on a row goes through `handleFieldClick` to an editor,
 * another page or a picker. Gender and avatar are saved here and then merged into the loaded
 * record by `take`; `updateMemInfo` merges a value without sending it to the backend.
 */
import { computed, ref, shallowRef } from 'vue'
import { memberMemberInfo, memberUpdateInfo } from '@/api/member/front/member'
import { upload } from '@/api/oss/common'
import { settingGetSettings } from '@/api/system/front/setting'
import { appSettings } from '@/config/settings'
import { changeMember } from '@/features/account/memberRecord'
import type { LocalFile } from '@/platform/media'
import { router, usePage } from '@/platform/page'
import { actionSheet, toast } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { choosePictures, shrinkPhoto } from '@/utils/pictures'
import { accepted, dataOf, ofSameMember, reportBriefly, sayNothing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import {
  fieldOf,
  opens,
  readEntries,
  shownEntries,
  valueOf,
  type Editor,
  type FieldEntry,
  type MemberData,
} from './fields'

const AVATAR_BYTES = 4 * 1024 * 1024

export function useProfile() {
  const page = usePage()
  const entries = shallowRef<FieldEntry[]>([])
  const showAll = ref(false)
  const setting = useLoad(() => dataOf(settingGetSettings({ names: 'member_sort_set' })), {
    report: sayNothing,
    // An invalid setting gives undefined, and the rows shown before stay.
    onLoad: ([text]) => (entries.value = readEntries(text) ?? entries.value),
  })
  const member = useLoad<MemberData>(() => dataOf(memberMemberInfo()), { onShow: true })
  // Does nothing until the record has loaded, so a partial record never takes its place.
  const take = (changed: MemberData) => (member.data &&= { ...member.data, ...changed })

  const avatar = computed(() => {
    const picture = String(member.data?.memberAvatar ?? '')
    // A full address or a path from the root is used as it is; 'a/b.png' gets `imgUrl` in front.
    return !picture || /^(https?:|\/)/i.test(picture) ? picture : appSettings.imgUrl + picture
  })

  function flip() {
    showAll.value = !showAll.value
    void setting.reload()
    void member.reload()
  }

  async function saveMemInfo(field: string, value: string | number) {
    toast((await ofSameMember(accepted(memberUpdateInfo({ [field]: value })))).msg)
    // A load that began before this change would bring the old value back.
    member.cancel()
  }

  const setGender = useSubmit(async () => {
    // The sheet counts from 0 and the stored values from 1, so 男 becomes 1 and 女 becomes 2. A
    // result of -1 becomes 0 and ends the action below.
    const gender = (await actionSheet(['男', '女'])) + 1
    if (!gender || gender === Number(valueOf(member.data ?? {}, 'genderValue'))) return
    await saveMemInfo('gender', gender)
    // Both keys are set because `valueOf` reads `genderValue` before `gender`; an old value there
    // would win.
    take({ gender, genderValue: gender })
  })

  const sendAvatar = useSubmit(
    async (file: LocalFile) => {
      // The limit applies to the picture as chosen, before it is shrunk. Exactly 4,194,304 bytes
      // still pass.
      if (file.size > AVATAR_BYTES) return toast('超出了图片大小限制4M', { duration: 700 })
      const send = async () => {
        const { url } = await ofSameMember(dataOf(upload(await shrinkPhoto(file), { formData: { source: 'headImg' } })))
        // The order matters: the page and the shared member record take the new picture only after
        // the backend has saved it, so a failed step leaves the old one in place.
        await saveMemInfo('memberAvatar', url)
        take({ memberAvatar: url })
        changeMember({ memberAvatar: url, profilePic: url })
      }
      await page.wait(send(), { text: '上传中...' })
    },
    { report: reportBriefly },
  )
  async function setAvatar() {
    const [file] = await choosePictures(1)
    if (file) await sendAvatar(file)
  }

  function edit({ name, label, isRequired }: FieldEntry, editor: Editor, value: string) {
    const opened = router.navigate({
      path: '/user_middle/user/changeInfo',
      query: {
        modifier: editor.modifier ?? name,
        saveField: name,
        label: label || editor.label,
        isRequired: isRequired === true,
        name: editor.secret ? undefined : value,
      },
    })
    // The address has no `name` for a secret field, so the editor gets the value through the
    // channel of the opened page.
    if (editor.secret) opened?.channel.emit('memberFieldValue', value)
  }

  function handleFieldClick(entry: FieldEntry) {
    if (!opens(entry)) return
    const { editor, picker, to } = fieldOf(entry.name)
    const value = valueOf(member.data ?? {}, entry.name)
    if (editor) edit(entry, editor, String(value ?? ''))
    else if (to) router.navigate(to(value, entry))
    else void (picker === 'avatar' ? setAvatar() : setGender())
  }

  function updateMemInfo(field: string, value: string) {
    take({ [field]: value })
    // A secret value stays in this page's record and is not passed to `changeMember`, so an ID
    // number goes no further.
    if (fieldOf(field).editor?.secret) return
    changeMember({ [field]: value, ...(field === 'memberEmail' && { hasMemberEmail: 1 }) })
  }

  return {
    member,
    avatar,
    showAll,
    fieldList: computed(() => shownEntries(entries.value, showAll.value)),
    memberNameLabel: computed(() => entries.value.find(({ name }) => name === 'memberName')?.label || '用户账号'),
    flip,
    handleFieldClick,
    updateMemInfo,
  }
}
