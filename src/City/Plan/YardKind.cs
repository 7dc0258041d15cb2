using System.Numerics;

namespace Halyard.City.Plan;

/// <summary>
/// A type of open ground: its material, and the things on it in rows, with their spacing and a random offset of up to Loose metres. What is Patchy
/// gathers in some places and leaves others bare. Cars get bays in rows with lanes between them, and what stands among them an island.
/// </summary>
/// <param name="Group">So many of a kind, along and across, stand close together in place of each one.</param>
/// <param name="Rim">Metres from the edge at which a single row runs round, facing the open ground, in place of rows all over it.</param>
/// <param name="Walk">Width in metres of the flagged walkway along the edge of a wide one.</param>
/// <param name="Mixed">Whether goods of other kinds and gaps are among those of a group.</param>
/// <param name="Lit">Whether a wide one has lamps; the doors and windows round a small one light it.</param>
public sealed record YardKind(
    string[] Things, Vector2 Apart, PaintColour? Ground = null, string Surface = "", float Loose = 0, bool Patchy = false, Vector2? Group = null, float Rim = 0,
    float Walk = 0, bool Mixed = false, bool Lit = false)
{
    /// <summary>Whether things are scattered and not in order.</summary>
    public bool IsStrewn => Loose > 1;
}
