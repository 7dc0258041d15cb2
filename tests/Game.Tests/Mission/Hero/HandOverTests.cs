/*
 * Tests how the hero passes from walking into modes built elsewhere, and how repeated jump pads
 * throw him. Deeds maps the wording of each case to an action on the yard, so a new case needs an
 * entry there too. The same deed runs with and without the neighbouring modes.
 */
using System.Numerics;
using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Tests.Mission.Hero;

/// <summary>From his feet into the modes that others build.</summary>
public class HandOverTests
{
    private static readonly Dictionary<string, Action<Yard>> Deeds = new()
    {
        ["the interact key"] = yard => yard.Hold("E", 0.1),
        ["a quest that puts him into a car"] = yard => yard.Find<IDefaultPlayerActor>().ForceInteract(7),
    };

    [Theory]
    [InlineData("the interact key", "")]
    [InlineData("a quest that puts him into a car", "car 7 True")]
    public void Each_mode_starts_when_it_should_and_without_it_he_stays_on_foot(string deed, string start)
    {
        var modes = new OtherModes();
        using (var yard = new Yard(neighbours: modes))
        {
            // An empty expected string means that no mode may start at all.
            Deeds[deed](yard);
            yard.Run(1.5);
            Assert.Equal(start, string.Join(", ", modes.Starts));
        }

        using var alone = new Yard();
        Deeds[deed](alone);
        alone.Run(1.5);
        Assert.Equal("DefaultPlayerActor", alone.Actor);
        Assert.False(alone.Actors.GetCurrentActor().IsStopped());
    }

    [Fact]
    public void Each_jump_pad_in_a_row_throws_him_higher_and_no_landing_hurts()
    {
        using var yard = new Yard();
        var tops = new List<float>();
        for (int pad = 0; pad < 2; pad++)
        {
            yard.Player.ApplyJumperForce(yard.Player.GetPlayerID(), Vector3.UnitY * 25);
            float top = 0;
            // He has to leave the ground first, or the loop below would end at once with a top of
            // 0.
            yard.Run(0.5);
            while (!yard.Actors.GetCurrentActor().IsOnGround()) yard.Run(1 / 60.0, () => top = MathF.Max(top, yard.Place.Y));
            tops.Add(top);
        }

        yard.Run(1);
        // Each top is a height over the floor, so the second must be a quarter to a half higher
        // than the first.
        Assert.InRange(tops[1] / tops[0], 1.25f, 1.5f);
        Assert.Equal(("DefaultPlayerActor", 100f), (yard.Actor, yard.Player.GetPlayerHP()));
    }
}
