using System.Numerics;

namespace Halyard.Game.Mission.World.City.Plan;

/// <summary>
/// What open ground is made of, and what stands on it: things in rows, so many metres apart along and across, pushed about by up to Loose metres.
/// What is Patchy gathers in some places and leaves others bare.
/// </summary>
public sealed record YardKind(string[] Things, Vector2 Apart, Colour? Ground = null, string Surface = "", float Loose = 0, bool Patchy = false);
