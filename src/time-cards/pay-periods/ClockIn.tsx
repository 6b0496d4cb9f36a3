import Svg, {Circle, G, Line, Path, Rect} from 'react-native-svg'

const HOURS = Array.from({length: 12}, (_, hour) => hour * 30)
const LINES = [0, 1, 2, 3]

/** A picture of a punch clock, and of a hand with a time card. */
export const ClockIn = () => (
  <Svg width={137} height={295} viewBox="0 0 137 295" opacity={0.5} aria-hidden>
    <Rect x={14} y={4} width={109} height={132} rx={12} fill="#2F6FB5" />
    <Rect x={24} y={112} width={89} height={10} rx={4} fill="#16395F" />
    <Circle cx={68.5} cy={58} r={41} fill="#FFFFFF" stroke="#16395F" strokeWidth={4} />
    {HOURS.map(angle => (
      <Line
        key={angle}
        x1={68.5}
        y1={23}
        x2={68.5}
        y2={29}
        stroke="#16395F"
        strokeWidth={2.5}
        transform={`rotate(${angle} 68.5 58)`}
      />
    ))}
    <Path d="M68.5 58V34M68.5 58L85 67" stroke="#16395F" strokeWidth={4} strokeLinecap="round" />
    <Rect x={40} y={116} width={57} height={84} rx={4} fill="#FFFFFF" stroke="#9DA9B5" strokeWidth={2} />
    {LINES.map(line => (
      <G key={line}>
        <Rect
          x={47}
          y={134 + 14 * line}
          width={7}
          height={7}
          rx={1.5}
          fill="none"
          stroke="#7A8694"
          strokeWidth={1.5}
        />
        <Path d={`M60 ${138 + 14 * line}h29`} stroke="#9DA9B5" strokeWidth={2} />
      </G>
    ))}
    <Path
      d="M44 205c-6-8-8-20-3-26 4-5 10-2 11 4l3 9h22l14-20c4-5 11-1 9 5l-9 25c-3 9-8 15-12 19v16H50v-16c-3-4-4-11-6-16z"
      fill="#E8B48F"
    />
    <Path d="M44 229h42l8 66H34z" fill="#F2C230" />
    <Rect x={40} y={223} width={50} height={12} rx={5} fill="#D9A916" />
  </Svg>
)
