using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Game.Global.Quests.Records;

/// <summary>A position relative to a named place of the location, so that it moves with the streets.</summary>
/// <param name="Place">None stands for the location's origin.</param>
/// <param name="Offset">Metres to the right, up and ahead, as somebody who stands at the place sees it.</param>
/// <param name="Turn">Degrees to the right of the place's own direction.</param>
/// <param name="IsExact">From the ground at the place itself, looking north, instead of from the nearest pavement.</param>
public sealed record QuestPoint(string? Place, Vector3 Offset = default, float Turn = 0, bool IsExact = false)
{
    /// <summary>Uses the position where the world has started the quest, instead of a named place.</summary>
    public bool IsSource { get; init; }

    /// <summary>Uses the vehicle that the quest has lent the hero, wherever he has left it; the named place only if it is lost.</summary>
    public bool IsLentVehicle { get; init; }

    /// <summary>Degrees by which the front points down, for a thing that stands on a slope.</summary>
    public float Slope { get; init; }

    /// <summary>The direction as seen from the place's own.</summary>
    public Quaternion Rotation => Rotations.Euler(Slope, Turn, 0);
}
