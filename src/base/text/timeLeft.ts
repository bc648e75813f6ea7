/** The time that something still runs, for a screen to set into its own words. */

/** "3天", "24小时", "60分钟": a unit is used only for more than one of it. */
export const timeLeftText = (seconds: number) =>
  seconds > 86_400 ? `${Math.floor(seconds / 86_400)}天` : hoursText(seconds);

/** The same without days. A last minute that has begun is one. */
export function hoursText(seconds: number) {
  if (seconds > 3600) return `${Math.floor(seconds / 3600)}小时`;
  return `${Math.floor(seconds / 60) || Math.ceil(seconds / 60)}分钟`;
}
