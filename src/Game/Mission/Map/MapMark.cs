using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Map;

namespace Halyard.Game.Mission.Map;

/// <summary>A map marker: what its owner set, and its layout in the last frame.</summary>
public sealed class MapMark
{
    public const int StaticId = -1;

    public required int ID { get; init; }

    public required MapSpritePack SpritePack { get; set; }

    public MapIconType Type => SpritePack.Type;

    /// <summary>The proper name of a place, shown under the pointer.</summary>
    public string Name { get; set; } = "";

    /// <summary>The text behind the name, where that depends on the language.</summary>
    public string? TitleKey { get; init; }

    public bool HasStars { get; init; }

    public Vector3 Position { get; set; }

    public Quaternion Rotation { get; set; }

    public double LastUpdateTime { get; set; }

    /// <summary>Whether it only stands on the map screen, and nothing leads there.</summary>
    public bool IsSetAside { get; set; }

    /// <summary>Whether the player's own mark stands on a place that the map names.</summary>
    public bool IsOnNamedPlace { get; set; }

    /// <summary>False while its type is hidden, or where the canvas leaves it out.</summary>
    public bool IsActive { get; set; }

    public SpriteState CurrentState { get; set; }

    /// <summary>Where it is drawn, as x and z: at the rim for an arrow, and a little aside in a crowd.</summary>
    public Vector2 Place { get; set; }

    /// <summary>Width of its icon, in metres.</summary>
    public float Size { get; set; }

    public Colour Colour { get; set; }

    /// <summary>The best rating of its quest.</summary>
    public int Stars { get; set; }

    /// <summary>Whether its quest needs something that the player has yet to buy.</summary>
    public bool IsLocked { get; set; }

    /// <summary>Whether something can be done there: then it gets a halo.</summary>
    public bool IsAvailable { get; set; }
}

/// <summary>A circle or a square on the map.</summary>
/// <param name="Size">Metres along its own x and z.</param>
public readonly record struct MapArea(int ID, bool IsRound, Vector3 Position, Vector2 Size, float Yaw, Colour ColorTint, RenderOrder Order,
    double LastUpdateTime)
{
    /// <summary>An outline in the x and z of the world, in place of the square.</summary>
    public Vector2[]? Corners { get; init; }

    /// <summary>Whether a bright rim marks the edge of a circle.</summary>
    public bool HasRim { get; init; }
}
