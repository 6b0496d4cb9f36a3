import {table} from './table'

/** Typical faults of machines, their causes and repairs. "all" means all machines with an engine. */
export const REPAIRS = table<'machines' | 'complaint' | 'cause' | 'correction' | 'tag'>(`
  machines                      | complaint                                                                        | cause                                                        | correction                                                                     | tag
  all                           | Won't start. Clicks once and the dash goes dark.                                 | Battery down to 10.8 V, one dead cell                        | Replaced battery, cleaned terminals. Charging at 14.1 V.                       | Electrical
  all                           | Coolant light comes on after 20 minutes of work                                  | Radiator packed with drywall dust                            | Blew out radiator and cooler, topped off coolant. Ran 1 hour under load.       | Engine
  all                           | Customer says it dies under load and restarts after a minute                     | Fuel filter plugged, water in the separator                  | Changed both fuel filters, drained tank sump, bled the system                  | Engine
  all                           | Backup alarm dead                                                                | Broken wire at the alarm connector                           | Spliced and heat-shrunk, tied up out of the way                                | Electrical
  all                           | Hour meter stuck since last week                                                 | Meter lost ground                                            | New ground strap to frame, meter counts again                                  | Electrical
  all                           | Seat belt won't latch. Pulled from rent until fixed.                             | Latch full of concrete                                       | Installed new belt                                                             | Safety hold
  all                           | Oil spot under the machine every morning                                         | Drain plug gasket flattened                                  | New gasket, torqued plug, cleaned the belly pan                                | Engine
  scissor-lift, boom-lift       | Platform drifts down about a foot in ten minutes                                 | Holding valve on the lift cylinder leaks by                  | Replaced holding valve, load tested at 500 lb, no drift after 30 minutes       | Hydraulics
  scissor-lift, boom-lift       | Joystick has no drive to the left                                                | Micro switch in the joystick worn out                        | Replaced joystick, calibrated                                                  | Electrical
  scissor-lift                  | Pothole guards stay down, won't drive elevated                                   | Limit switch bent by debris                                  | Straightened bracket, replaced switch                                          | Safety hold
  scissor-lift                  | Batteries won't hold through a shift                                             | Two of four batteries below 1.150 specific gravity           | Replaced the full set, watered, equalized overnight                            | Electrical
  boom-lift                     | Jib won't level, basket tips forward                                             | Air in the leveling circuit after a hose was changed         | Bled the circuit, replaced the chafed hose at the knuckle                      | Hydraulics
  boom-lift, telehandler        | Foam-filled tire chunking, cord showing                                          | Run over rebar                                               | Mounted replacement tire, torqued lugs to 310 ft-lb                            | Tires
  telehandler, forklift         | Forks creep down with a pallet of block                                          | Tilt cylinder seal kit gone                                  | Resealed both tilt cylinders                                                   | Hydraulics
  telehandler                   | Boom chatters when it comes in                                                   | Wear pads dry and out of adjustment                          | Shimmed pads, greased the boom                                                 | PM due
  forklift                      | Smells of propane near the tank                                                  | O-ring in the tank coupler missing                           | New O-ring, soap tested, no bubbles                                            | Safety hold
  track-loader, excavator       | Track came off turning on the hillside                                           | Track loose, idler seal leaking                              | Replaced idler, set tension to 1 in of sag                                     | Tracks
  track-loader, excavator       | Hydraulic hose blew at the bucket cylinder, oil on the customer's driveway       | Hose rubbed through at the clamp                             | New hose, rerouted under the guard, added 4 gal of oil                         | Hydraulics
  track-loader                  | Aux hydraulics only work one way                                                 | Solenoid stuck                                               | Replaced solenoid, flushed coupler                                             | Hydraulics
  excavator                     | Boom slow when hot                                                               | Main pump flow down 20 percent, warranty until next spring   | Pump replaced under warranty                                                   | Warranty claim
  excavator                     | Cab glass broken by a limb                                                       | Customer damage, photos attached                             | Installed new right side glass                                                 | Customer damage
  roller                        | Drum won't vibrate                                                               | Vibration motor coupler stripped                             | New coupler, checked both drums                                                | Hydraulics
  roller                        | Water spray plugged on the front bar                                             | Sand in the tank                                             | Flushed tank and nozzles, new strainer                                         | PM due
  towable                       | Won't build more than 60 PSI                                                     | Minimum pressure valve stuck open                            | Rebuilt valve, set to 100 PSI                                                  | Engine
  light-tower                   | Two of four lamps out                                                            | Ballast burnt                                                | Replaced ballast and one lamp                                                  | Electrical
  light-tower                   | Mast winch slips                                                                 | Brake pad worn                                               | Replaced winch. Old one tagged out and scrapped.                               | Safety hold
  service-truck, pickup         | Brakes pulse from 45 mph up                                                      | Front rotors warped                                          | New rotors and pads, road tested                                               | DOT
  service-truck, pickup         | Check engine light, P0420                                                        | Downstream oxygen sensor lazy                                | Replaced sensor, cleared code, no return after 40 miles                        | Engine
  service-truck                 | Crane remote cuts out                                                            | Receiver antenna loose                                       | Tightened and sealed                                                           | Electrical
  trailer                       | Left rear brake locked, tire flat-spotted                                        | Magnet worn through                                          | Both brakes on the rear axle rebuilt, tire replaced                            | DOT
  trailer                       | No marker lights on the right side                                               | Plug corroded                                                | New 7-way plug and 3 ft of harness                                             | DOT
  compactor                     | Pull rope broke                                                                  | Worn                                                         | New rope and spring                                                            | Small tools
  compactor                     | Plate jumps, bolts gone                                                          | Two isolators torn                                           | Replaced all four isolators, thread locker on the bolts                        | Small tools
  bucket                        | Two teeth missing, one adapter cracked                                           | Hit bedrock                                                  | Welded adapter, fitted five new teeth                                          | Welding
`)

/** Texts for the notes of work orders. */
export const NOTES = [
  'Parts ordered, counter says Thursday.',
  'Customer called again, the machine is blocking their loading dock.',
  'Checked codes, none stored. Will run it under load tomorrow morning.',
  'Quoted 3.5 hours, customer approved by phone.',
  'Needs two people, waiting for Grace.',
  'Moved to bay 4.',
  'Pictures show it the way it came back from the job.',
  'Talked to the foreman. He wants a swap if this takes longer than today.',
  'Found metal in the filter, cut it open and kept it on the bench.',
  'Part came in wrong, sent it back. New one is on the night truck.',
  'Ready for a second look before it goes out.',
  'Key is in the lock box, code is on the board.',
]

export const TAGS = table<'name' | 'color'>(`
  name             | color
  Customer damage  | #C11A3F
  DOT              | #7A4EC7
  Electrical       | #B07A00
  Engine           | #0B7285
  Field call       | #2B6CB0
  Hydraulics       | #1B6E3C
  PM due           | #4A5568
  Safety hold      | #DD1A21
  Small tools      | #6B705C
  Tires            | #3D405B
  Tracks           | #8D5524
  Waiting on parts | #D9730D
  Warranty claim   | #005AC6
  Welding          | #5F0F40
`)

/**
 * The task lists that a company can add to its work orders. A "check" is done or not, a "state" passes or fails, a
 * "text" is typed, and a "choice" has several options. A star marks a required task.
 */
export const TASK_LISTS = table<'name' | 'for' | 'description' | 'tasks'>(`
  name                     | for                     | description                              | tasks
  Aerial Lift Inspection   | scissor-lift, boom-lift | Before the machine goes back on the line | state*: Guardrails and gate latch; state*: Emergency lowering; state*: Limit switches and alarms; state: Hoses and cylinders, no leaks; state: Decals can be read; choice*: Tire condition = Good, Worn, Replace now; text: Battery voltage at rest; check*: Platform load test done
  Earthmoving Inspection   | track-loader, excavator | Walk around, then under load             | state*: Tracks and tension; state*: Seat belt and door latch; state*: Horn, lights and backup alarm; state: Quick coupler locks; state: No leaks after 10 minutes at high idle; choice*: Cutting edge = Good, Worn, Replace now; text: Hours at inspection; check: Grease all points
  Truck and Trailer Check  | service-truck, pickup, trailer | What a roadside officer looks at  | state*: Brakes; state*: All lights; state*: Tires and lug nuts; state: Mud flaps and mirrors; text: Annual inspection valid until; check*: Fire extinguisher and triangles on board
  General Return Check     | all                     | For everything that comes back from rent | state*: Starts and runs; state*: Fluids; state: Guards in place; choice: Cleaning needed = None, Wash, Steam; text: Damage seen; check*: Fuel topped off
  Service, 250 Hours       | all                     |                                          | check*: Engine oil and filter changed; check*: Air filter replaced; check: All points greased; text: Oil added, in quarts; state*: No leaks after 5 minutes at idle; choice: Coolant = Fine, Topped off, Replaced
  Make Ready               | all                     | The last look before it goes out         | check*: Washed; check: Manual and decals in place; state*: Starts cold; choice*: Fuel = Full, Half, Empty; text*: Key and lock box
`)

export const SERVICE_DOCUMENTATION = `# Shop rules for work orders

1. **Lock out** before you reach in. Your lock, your key.
2. Write what you found *and* what you did. The next mechanic reads it at 6 am.
3. A photo of the data plate saves a phone call.

## When to stop and call
- Structural cracks on anything that lifts people
- Fuel or hydraulic oil in a storm drain: call the branch, then 1-800-555-0147

Torque values are in the binder at each bay and in the [service library](https://service.ambrel.example/library).
`
