using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Location.Placed;
using Halyard.Game.Mission.Location.Water;

namespace Halyard.Game.Mission.Moves.Swimming;

/// <summary>Marks the nearest way out of the water for a swimmer: a ladder, or steps that begin under water.</summary>
internal sealed class WayOutMark : ISubBean
{
    /// <summary>Metres within which a way out is marked, and from the foot of steps within which their head is marked instead.</summary>
    private const float Range = 150, AtFoot = 2.5f;

    /// <summary>Cosine of the widest angle between the way to a quay and its inward direction. Beyond that he is on the far side of a pier.</summary>
    private const float WidestAngle = -0.3f;

    [Inject] private ITargetMarkManager targetMarkManager = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private IRuntimeGeneratorID runtimeGeneratorID = null!;
    [Inject] private IWaysUp waysUp = null!;

    private int? id;

    public bool IsShown { get; private set; }

    private WayOut[] Ways => field ??= [.. FindLadders(), .. FindSteps()];

    public void Show(Vector3 swimmer)
    {
        var (nearest, least) = ((WayOut?)null, Range);
        foreach (var way in Ways)
        {
            float distance = (way.Foot - swimmer).Flat().Length();
            if (distance < least && Vector3.Dot((way.Quay - swimmer).Flat().Unit(), way.Inwards) > WidestAngle) (nearest, least) = (way, distance);
        }
        IsShown = nearest != null;
        if (nearest is { } found)
        {
            var next = least < AtFoot ? found.Head : found.SeenFrom(swimmer);
            targetMarkManager.SetTarget(TargetMarkType.WayOut, id ??= runtimeGeneratorID.GetUniqueID(), next);
        }
        else Hide();
    }

    public void Hide()
    {
        if (id is { } shown) targetMarkManager.RemoveTarget(TargetMarkType.WayOut, shown);
    }

    private IEnumerable<WayOut> FindLadders()
        => waysUp.Ladders.Select(ladder => new WayOut(ladder.Edge, ladder.Edge, ladder.Edge, ladder.Inwards));

    private IEnumerable<WayOut> FindSteps()
    {
        foreach (var stairs in waysUp.Stairs)
        {
            var way = stairs.Points;
            if (waterManager.IsInWater(way[0], out float surface))
                yield return new(way[0].WithY(surface), way[^2], way[^1], (way[^1] - way[^2]).Flat().Unit());
        }
    }

    /// <param name="Foot">Where a swimmer gets hold of it.</param>
    /// <param name="Quay">Where it ends.</param>
    /// <param name="Inwards">Level, from the water onto the quay.</param>
    private readonly record struct WayOut(Vector3 Foot, Vector3 Head, Vector3 Quay, Vector3 Inwards)
    {
        /// <summary>Metres from the middle of steps to open water beside them.</summary>
        private const float Aside = 2.6f;

        /// <summary>Where a swimmer turns next: from behind steps that is the water beside them, or he would swim against their back.</summary>
        public Vector3 SeenFrom(Vector3 swimmer)
        {
            var beside = Vector3.Lerp(Foot, Head.WithY(Foot.Y), 0.5f) - Inwards * Aside;
            return Vector3.Dot((swimmer - beside).Flat(), (Head - Foot).Flat()) > 0 ? beside : Foot;
        }
    }
}
