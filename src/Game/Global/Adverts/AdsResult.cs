namespace Halyard.Game.Global.Adverts;

public enum AdsResult { Failed = 0, Skipped = 100, Finished = 200, NotReady = 300 }
