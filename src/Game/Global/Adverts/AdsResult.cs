namespace Halyard.Game.Global.Adverts;

/// <summary>Result of a rewarded advert. Only <see cref="Finished"/> earns the reward.</summary>
public enum AdsResult { Failed = 0, Skipped = 100, Finished = 200, NotReady = 300 }
