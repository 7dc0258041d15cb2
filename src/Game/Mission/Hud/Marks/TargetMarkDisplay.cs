using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Common.Pools;

namespace Halyard.Game.Mission.Hud.Marks;

/// <summary>Shows up to five target markers on the HUD: the nearest, with an advantage for what is in the picture and for enemies who are about to strike.</summary>
internal sealed class TargetMarkDisplay : ISubBean
{
    private const int MaximumNumberOfMarks = 5;

    private static readonly Template Marker = new("TargetMark", thing => TargetMarkObject.AddTo(thing, new())) { IsActive = false };

    private readonly List<(TargetMarkContainer Mark, TargetMarkObject Marker)> markContainers = [];

    [Inject] private ICommonGameView view = null!;
    [Inject] private IPoolManager poolManager = null!;

    public void Add(TargetMarkContainer mark)
    {
        var marker = poolManager.GetFromPool<TargetMarkObject>(Marker);
        (marker.Info, marker.Object.IsActive) = (mark.TargetMarkInfo, false);
        view.SetTargetMark(marker);
        markContainers.Add((mark, marker));
    }

    public void Remove(TargetMarkContainer mark)
    {
        for (int i = 0; i < markContainers.Count; i++)
        {
            if (markContainers[i].Mark != mark) continue;
            poolManager.ReturnToPool(markContainers[i].Marker);
            markContainers.RemoveAt(i);
            return;
        }
    }

    public void Show()
    {
        if (markContainers.Count > MaximumNumberOfMarks) Sort();
        int shown = 0;
        foreach (var (mark, marker) in markContainers)
        {
            int limit = mark.TargetMarkInfo.MaximumDistance;
            if (shown == MaximumNumberOfMarks || mark.IsOwnerGone || limit > 0 && mark.DistanceToPlayer >= limit)
            {
                marker.Object.IsActive = false;
                continue;
            }

            shown++;
            marker.ShowAt(mark.ScreenPosition);
            marker.SetDistanceText(mark.DistanceToPlayer);
            marker.SetHealthValue(mark.HealthPercent);
            (marker.Alarm, marker.BlowIn) = (mark.Alarm, mark.BlowIn);
        }
    }

    /// <summary>Sorts stably, so that two marks at the same distance do not take turns.</summary>
    private void Sort()
    {
        for (int i = 1; i < markContainers.Count; i++)
            for (int j = i; j > 0 && Order(markContainers[j].Mark) < Order(markContainers[j - 1].Mark); j--)
                markContainers.Swap(j, j - 1);

        // As if it were half as far away for each of the two.
        static int Order(TargetMarkContainer mark) => mark.DistanceToPlayer * (mark.ScreenPosition.Z <= 0 ? 2 : 1) * (mark.Alarm == null ? 2 : 1);
    }
}
