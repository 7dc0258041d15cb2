namespace Halyard.Game.Global.Notices;

/// <summary>Sorts notices by descending priority, then by age, the newest first.</summary>
public sealed class NotificationComparer : IComparer<GameNotification>
{
    public int Compare(GameNotification x, GameNotification y)
        => ((int)y.Priority, y.LastUpdateTime, y.Id).CompareTo(((int)x.Priority, x.LastUpdateTime, x.Id));
}
