using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Common;
using Halyard.Game.Mission.Activity.Places;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Activity.MiniGames.Jail;

/// <summary>The bars of a cell. Corners and hands are in world space.</summary>
public interface IJailEscapeObject : IAdditionalActivityObject
{
    /// <summary>Where a prisoner stands who shakes them.</summary>
    Standpoint Stand { get; }

    Vector3 IkLeftHandPosition { get; }

    Vector3 IkRightHandPosition { get; }

    Vector3 BottomLeftBarCorner { get; }

    Vector3 TopRightBarCorner { get; }

    CellBars Bars { get; }
}

public sealed class JailEscapeObject : ActivityObject, IJailEscapeObject
{
    /// <summary>Metres from the prisoner to the bars.</summary>
    public const float ToBars = 0.42f;

    /// <summary>Position of a hand on the bars, seen from where he stands.</summary>
    private static readonly Vector3 Hand = new(0.26f, 1.28f, 0);

    /// <summary>Half the size of the part of the bars that he can loosen.</summary>
    private static readonly Vector2 HalfSize = new(0.75f, 1.1f);

    public required CellBars Bars { get; init; }

    public Standpoint Stand => Standpoint.Of(Transform);

    public Vector3 IkLeftHandPosition => Bars.Transform.ToWorld(Hand with { X = -Hand.X });

    public Vector3 IkRightHandPosition => Bars.Transform.ToWorld(Hand);

    public Vector3 BottomLeftBarCorner => Transform.ToWorld(new(-HalfSize.X, 0.1f, ToBars));

    public Vector3 TopRightBarCorner => Transform.ToWorld(new(HalfSize.X, 0.1f + 2 * HalfSize.Y, ToBars));

    /// <param name="point">Is put before the bars.</param>
    /// <param name="cell">The middle of the cell, and the way to the bars.</param>
    /// <param name="distance">From there to the bars.</param>
    /// <param name="bars">Their width, height and depth.</param>
    public static void AddTo(SceneObject point, Standpoint cell, float distance, Vector3 bars)
    {
        point.Transform.Place(cell.Position + Vector3.Transform(Vector3.UnitZ, cell.Rotation) * (distance - ToBars), cell.Rotation);
        point.Add(new JailEscapeObject { OfferDescription = new("exit", "Break out"), Bars = CellBars.AddTo(point, ToBars) });
        point.Layer = point.World.Layers[MissionLayers.Thin];
        point.Add(new BoxCollider { Centre = new(0, bars.Y / 2, ToBars), Size = bars, Substance = Substance.Metal });
    }
}
