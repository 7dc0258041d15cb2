using System.Numerics;

namespace Halyard.City.Plan;

/// <summary>
/// What open ground is made of, and what stands on it: things in rows, so many metres apart along and across, pushed about by up to Loose metres.
/// What is Patchy gathers in some places and leaves others bare.
/// </summary>
/// <param name="Group">So many of a kind, along and across, stand close together in place of each one.</param>
/// <param name="Rim">Metres from the edge at which a single row runs round, facing the open ground, in place of rows all over it.</param>
public sealed record YardKind(
    string[] Things, Vector2 Apart, Colour? Ground = null, string Surface = "", float Loose = 0, bool Patchy = false, Vector2? Group = null, float Rim = 0)
{
    /// <summary>Lies or grows as it happens to, and was not put there in order.</summary>
    public bool IsStrewn => Loose > 1;
}
