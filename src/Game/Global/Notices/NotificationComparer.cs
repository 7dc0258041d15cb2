namespace Halyard.Game.Global.Notices;

/// <summary>Higher priority first, then the newer notice.</summary>
public sealed class NotificationComparer : IComparer<GameNotification>
{
    public int Compare(GameNotification x, GameNotification y)
        => ((int)y.Priority, y.LastUpdateTime, y.Id).CompareTo(((int)x.Priority, x.LastUpdateTime, x.Id));
}
