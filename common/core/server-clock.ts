/**
 * The time of the server, with which its dates are compared: a phone's clock can be wrong by days. Until the first access token
 * has arrived, it is the phone's time.
 */
export class ServerClock {
  /** A response takes some seconds to arrive: a smaller difference says nothing about the phone's clock. */
  private static readonly TOLERANCE_MS = 60_000;
  private static difference = 0;

  /** Takes the server's present time in seconds. */
  static set(seconds: number) {
    const difference = seconds * 1000 - Date.now();
    this.difference = Math.abs(difference) > this.TOLERANCE_MS ? difference : 0;
  }

  /** Milliseconds since the epoch. */
  static now() {
    return Date.now() + this.difference;
  }
}
