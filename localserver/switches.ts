/** What the environment can set, as LOCAL_ and the name in capitals. Tests give the same names as options. */

const isOn = (text: string) => text !== '0';

/** How each is read. docs/local-server.md tells them to players. */
const READERS = {
  /** 2 publishes the second version of the activities. */
  activities: Number,
  /** A new Android package: "offered", "forced", or a bad one, "short" or "foreign". */
  app: String,
  /** False leaves the empty chairs empty. */
  bots: isOn,
  /** Deals each game's staged hands in turn. */
  deals: isOn,
  /** The real seconds that a message is on its way, in either direction. */
  delay: Number,
  /** The key of the staged mahjong hand to begin with. */
  firstdeal: String,
  /** 2 publishes a newer announcement, which opens by itself. */
  notice: Number,
  /** Turn clocks and votes last so many times their seconds, in real time whatever the speed. */
  patient: Number,
  /** The ready accounts' old bills are played at the start, and not while a client's first request for them waits. */
  past: isOn,
  /** The charm contest's: "first" has no past, and "settling" is between two. */
  season: String,
  /** The activity panel opens by itself: 1 once a day, 2 after every logon. */
  popup: Number,
  /** Makes deals and draws repeatable. */
  seed: Number,
  /** Everybody has signed in today already, so that the daily panel stays shut. */
  signed: isOn,
  /** Divides every pause. At 0 time stands until `clock.advance` moves it. */
  speed: Number,
  /** The version of a hot update to publish. */
  update: String,
  /** New accounts begin with a streak of five, some experience and the official account followed. */
  veteran: isOn,
};

export type Switches = { [Name in keyof typeof READERS]?: ReturnType<(typeof READERS)[Name]> };

export function readSwitches(environment: Record<string, string | undefined>): Switches {
  const set = Object.entries(READERS).flatMap(([name, read]) => {
    const text = environment[`LOCAL_${name.toUpperCase()}`];
    return text ? [[name, read(text)]] : [];
  });
  return Object.fromEntries(set);
}
