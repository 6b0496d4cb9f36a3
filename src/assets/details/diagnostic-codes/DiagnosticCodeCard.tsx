import type {DiagnosticCodeRecord} from '@/api-types/assets'
import {Card} from '@/ui-kit/Card'
import {formatDateTime} from '@/utils/dates'

const UNKNOWN = 'N/A'
const UNDESCRIBED = 'No Description Provided'

/** Shows a missing number as "N/A". 0 isn't missing: it is a valid number of a module or a failure mode. */
const writeNumber = (number: unknown) => (number === 0 ? 0 : number || UNKNOWN)

/** Returns the description of a code. A suspect parameter may have the number 0, a trouble code may not. */
export function describeCode({suspect_parameter_number: spn, obd_dtc_code: dtc}: DiagnosticCodeRecord) {
  const number = spn?.suspect_parameter_number ?? (spn?.description ? 0 : -1)
  if (number >= 0) return spn?.description || UNDESCRIBED
  return (dtc?.obd_dtc_code && dtc.description) || UNDESCRIBED
}

export function DiagnosticCodeCard({code}: {code: DiagnosticCodeRecord}) {
  const {failure_mode_identifier: failure, suspect_parameter_number: suspect} = code
  const lines = {
    Module: writeNumber(code.module_identifier),
    'Failure Identifier': writeNumber(failure?.failure_mode_identifier),
    'Failure Description': failure?.description || UNKNOWN,
    'Suspect Parameter': suspect?.suspect_parameter_number || UNKNOWN,
    'Suspect Description': suspect?.description || UNKNOWN,
    Level: code.level,
    Occurred: formatDateTime(code.report_timestamp, ''),
    'Last Seen': formatDateTime(code.last_seen, ''),
  }
  return (
    <Card>
      <Card.Header
        title={`Code: ${code.code ?? UNKNOWN}${code.cleared ? ' - Cleared' : ''}`}
        subtitle={`Description: ${describeCode(code)}`}
      />
      {Object.entries(lines).map(([label, value]) => (
        <Card.LineItem key={label} label={label} value={String(value ?? '')} valueNumberOfLines={3} />
      ))}
    </Card>
  )
}
