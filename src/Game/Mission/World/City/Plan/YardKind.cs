namespace Halyard.Game.Mission.World.City.Plan;

/// <summary>What stands on open ground: things in rows, so many metres apart along and across, pushed about by up to Loose metres.</summary>
public sealed record YardKind(string[] Things, System.Numerics.Vector2 Apart, Colour? Ground = null, float Loose = 0);
