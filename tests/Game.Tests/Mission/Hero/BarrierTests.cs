using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Common;

namespace Halyard.Game.Tests.Mission.Hero;

/// <summary>Low barriers along which the hero goes at a slant: none may lift him.</summary>
public sealed class BarrierTests
{
    private const string Man = "Archetype/Default", Robot = "Archetype/TransformerFireEngine";

    /// <summary>Distance in metres from the barrier at which he begins.</summary>
    private const float Start = 1.2f;

    private static readonly (string Form, string Keys)[] Gaits = [(Man, "W"), (Man, "W+Shift"), (Robot, "W+Shift")];

    /// <param name="leaning">A bridge's barrier whose face leans back by some degrees, or a rail on a low plinth.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(7.4f)]
    public void A_parapet_lifts_nobody(float leaning)
    {
        using var yard = new Yard(50);
        const float front = -40;
        if (leaning > 0) yard.Build(new(0, 0.35f, front - 0.25f), new(200, 1, 0.4f)).Transform.Rotation = Rotations.About(Vector3.UnitX, -leaning);
        else
        {
            yard.Build(new(0, 0.125f, front - 0.175f), new(200, 0.25f, 0.35f));
            yard.Build(new(0, 0.85f, front - 0.175f), new(200, 0.5f, 0.08f));
        }
        var lifted = new List<string>();
        foreach (var (form, keys) in Gaits)
        {
            yard.Do("wear " + form);
            for (int slant = 10; slant <= 60; slant += 10)
            {
                float lift = FindLift(yard, new(-10, 0, front), Vector3.UnitZ, slant, keys);
                if (lift > 0.4f) lifted.Add($"{form} with {keys} at {slant}°: {lift:0.0} m");
            }
        }
        Assert.True(lifted.Count == 0, string.Join('\n', lifted));
    }

    /// <summary>The greatest height above all ground that he has crossed, in heights of a man, while he goes along a barrier.</summary>
    private static float FindLift(Yard yard, Vector3 foot, Vector3 inward, float slant, string keys)
    {
        var ground = new QueryFilter(MissionLayers.Ground(yard.World.Layers), Except: yard.Player.GetPlayerTransform().Object);
        var start = foot + inward * Start;
        float yaw = MathF.Atan2(-inward.X, -inward.Z) * 180 / MathF.PI + MathF.CopySign(90, slant) - slant;
        yard.Do(FormattableString.Invariant($"to {start.X} {start.Y + 0.1f} {start.Z} {yaw}"));
        yard.Run(0.3);
        float size = MathF.Max(1, yard.Player.GetModelHeight() / 1.8f);
        float highest = float.NegativeInfinity, lift = 0;
        yard.Hold(keys, 3, () =>
        {
            var below = yard.World.Physics.Ray(yard.Place + Vector3.UnitY * 0.5f, -Vector3.UnitY, 3, ground);
            if (below.Found) highest = MathF.Max(highest, below.Point.Y);
            if (highest > float.NegativeInfinity) lift = MathF.Max(lift, yard.Place.Y - highest);
        });
        return lift / size;
    }
}
