/** The time that a membership or an item still runs, for a screen to set into its own words. */

/** "3天", "24小时", "60分钟": a unit is used only for more than one of it. */
export function timeLeftText(seconds: number) {
  if (seconds > 86_400) return `${Math.floor(seconds / 86_400)}天`;
  return seconds > 3600 ? `${Math.floor(seconds / 3600)}小时` : `${Math.floor(seconds / 60)}分钟`;
}
