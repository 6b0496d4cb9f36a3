import {FILE_ICONS, type FileType} from '@/ui-kit/FilePreview'
import type {IconName} from '@/ui-kit/Icon'

const FILE_TYPES: Record<string, FileType | undefined> = {
  doc: 'DOC',
  docx: 'DOCX',
  jpeg: 'IMG',
  jpg: 'IMG',
  pdf: 'PDF',
  png: 'IMG',
  xls: 'XLS',
  xlsx: 'XLSX',
  zip: 'ZIP',
}

export const getIcon = (iconType: FileType = 'FILE', iconOverride?: IconName): IconName =>
  iconOverride ?? FILE_ICONS[iconType]

/** Returns what kind of file it is, judged by the ending of its name. */
export function getFilePreviewProps(fileName: string) {
  const ending = fileName.includes('.') ? fileName.slice(fileName.lastIndexOf('.') + 1) : ''
  const iconType = FILE_TYPES[ending.toLowerCase()]
  return {
    fileName,
    iconType: iconType ?? ('FILE' as const),
    fileInfo: iconType ? `${ending.toUpperCase()} FILE` : 'FILE',
  }
}
