using System.Numerics;

namespace Halyard.City.Plan;

/// <summary>
/// A type of open ground: its material, and the things on it in rows, with their spacing and a random offset of up to Loose metres. What is Patchy
/// gathers in some places and leaves others bare.
/// </summary>
/// <param name="Group">So many of a kind, along and across, stand close together in place of each one.</param>
/// <param name="Rim">Metres from the edge at which a single row runs round, facing the open ground, in place of rows all over it.</param>
public sealed record YardKind(
    string[] Things, Vector2 Apart, PaintColour? Ground = null, string Surface = "", float Loose = 0, bool Patchy = false, Vector2? Group = null, float Rim = 0)
{
    /// <summary>Whether things are scattered and not in order.</summary>
    public bool IsStrewn => Loose > 1;
}
