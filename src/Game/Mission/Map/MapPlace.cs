using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Map;

namespace Halyard.Game.Mission.Map;

/// <summary>A named place of a location, which the game looks up by kind, the map shows, or quests refer to.</summary>
public sealed record MapPlace(PlaceType PlaceType, string Name, Transform PlacePoint, MapIconType IconType = MapIconType.None)
{
    /// <summary>The text that names it on the map, where its name is only a word of the game's.</summary>
    public string? TitleKey { get; init; }

    /// <summary>The place itself, on the ground, where that is not the point at which one arrives.</summary>
    public Vector3? Spot { get; init; }
}
