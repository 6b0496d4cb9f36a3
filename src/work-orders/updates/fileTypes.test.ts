import {getFilePreviewProps, getIcon} from './fileTypes'

it.each([
  ['12.pdf', 'PDF FILE', 'file-pdf'],
  ['12.docx', 'DOCX FILE', 'file-word'],
  ['parts.v2.xlsx', 'XLSX FILE', 'file-excel'],
  ['photo.JPG', 'JPG FILE', 'file-image'],
  ['log.csv', 'FILE', 'file'],
  ['pdf', 'FILE', 'file'],
  ['', 'FILE', 'file'],
])('shows the type and icon of the file %j by its extension', (name, fileInfo, icon) => {
  const props = getFilePreviewProps(name)
  expect([props.fileInfo, getIcon(props.iconType)]).toEqual([fileInfo, icon])
})
