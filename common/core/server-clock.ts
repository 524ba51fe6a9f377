/**
 * The current time of the server. Compare the server's dates with it, because the phone's clock can be wrong by days.
 * Returns the phone's time until the first access token arrives.
 */
export class ServerClock {
  /** Smaller differences between the clocks are ignored, because a response can take several seconds to arrive. */
  private static readonly TOLERANCE_MS = 60_000;
  private static difference = 0;

  /** `seconds` is the current time of the server. */
  static set(seconds: number) {
    const difference = seconds * 1000 - Date.now();
    this.difference = Math.abs(difference) > this.TOLERANCE_MS ? difference : 0;
  }

  /** In milliseconds since the epoch. */
  static now() {
    return Date.now() + this.difference;
  }
}
