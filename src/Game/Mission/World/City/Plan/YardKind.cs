namespace Halyard.Game.Mission.World.City.Plan;

/// <summary>What open ground is made of, and what stands on it: things in rows, so many metres apart along and across, pushed about by up to Loose metres.</summary>
public sealed record YardKind(string[] Things, System.Numerics.Vector2 Apart, Colour? Ground = null, string Surface = "", float Loose = 0);
