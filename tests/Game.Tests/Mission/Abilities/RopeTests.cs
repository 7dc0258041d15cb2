/*
 * Checks the rope in its two uses, pulling the hero to a building and pulling people or cars to
 * him, along with its sounds, its price and its refusals. Tests about buildings start from Begin,
 * which gives the rope, places him facing east and aims. Those about people and cars set up a ring
 * themselves and aim at the place where the target is by then. Then one tap of the key throws, and
 * time runs until flight and landing are over. The long test in the city chains several flights
 * and watches the ground below him all the way.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Common;
using Halyard.Game.Common.Hits;
using Halyard.Game.Global.Notices;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.People;

namespace Halyard.Game.Tests.Mission.Abilities;

/// <summary>Over the roofs of the yard. Its towers are 9 and 40 m high.</summary>
public class RopeTests
{
    private const string OnFoot = "DefaultPlayerActor", OnRope = "RopeFlyActor";

    /// <summary>
    /// Aimed below an edge, far below it, from right below it, above it, and at a roof that lies below him; also held on the pad, and with his nose to
    /// the wall.
    /// </summary>
    [Theory]
    [InlineData("2", "0 0 27", "42 8.2 9")]
    [InlineData("PadLeftShoulder+PadY", "0 0 27", "42 8.2 9")]
    [InlineData("2", "0 0 27", "42 3 9")]
    [InlineData("2", "39 0 9", "42 5 9")]
    [InlineData("2", "0 0 27", "42 9.6 9")]
    [InlineData("2", "45 40 37.3", "45 9 9")]
    [InlineData("2", "41.2 0 9", "44 2.5 9")]
    public void From_the_street_and_from_above_he_gets_onto_a_roof_and_stands_there(string key, string start, string aim)
    {
        using var yard = Begin(start, aim);
        yard.Hold(key, 0.1);
        Assert.Equal(OnRope, yard.Actor);
        // Long enough for the throw, the flight and getting onto the roof.
        yard.Run(6);
        Assert.Equal((OnFoot, 9), (yard.Actor, MathF.Round(yard.Place.Y)));
        // However he arrives, the landing may not hurt him.
        Assert.Equal(100, yard.Player.GetPlayerHP());
    }

    [Fact]
    public void Aimed_at_the_underside_of_stairs_along_a_house_he_gets_onto_its_roof_and_not_past_them()
    {
        using var yard = Begin("0 0 27", "42 8.2 9");
        // A slab of 1.6 by 0.3 by 9 m, tilted by 37 degrees along the wall. Its side is 0.2 m from
        // the house at x 42, so it covers the wall he would otherwise hit.
        yard.Build(new(41, 8.4f, 9), new(1.6f, 0.3f, 9)).Transform.Rotation = Rotations.Euler(-37, 0, 0);
        yard.Run(0.1);
        // Begin aimed before the slab was there, so he has to aim anew.
        yard.Act("aim 41 8.2 9");
        yard.Hold("2", 0.1);
        yard.Run(6);
        Assert.Equal((OnFoot, 9), (yard.Actor, MathF.Round(yard.Place.Y)));
    }

    [Fact]
    public void The_hook_is_heard_where_it_strikes_and_the_winch_only_while_it_pulls()
    {
        using var yard = Begin("0 0 27", "42 8.2 9");
        // Looks for a playing voice by the beginning of its clip's name, so "rope/" alone matches
        // hook and winch.
        bool IsHeard(string clip) => yard.World.Sound.Voices.Any(voice => voice.Clip.Name.StartsWith(clip, StringComparison.Ordinal));
        yard.Hold("2", 0.1);
        // Counted from the press: no hook up to 0.2 s, the hook but no winch at 0.4 s, and the
        // winch at 0.9 s.
        yard.Run(0.1, () => Assert.False(IsHeard("rope/hook")));
        yard.Run(0.2);
        Assert.Equal((true, false), (IsHeard("rope/hook"), IsHeard("rope/winch")));
        yard.Run(0.5);
        Assert.True(IsHeard("rope/winch"));
        yard.Run(5);
        Assert.Equal((OnFoot, false), (yard.Actor, IsHeard("rope/")));
    }

    [Fact]
    public void The_pull_begins_after_the_throw_and_grows_to_its_limit_until_he_lets_go()
    {
        using var yard = Begin("0 0 -55", "45 30 37");
        // Taken before the press, since the throw is part of the time reckoned below.
        double shot = yard.World.Clock.Now;
        float stamina = yard.Player.GetPlayerStamina(), fastest = 0;
        yard.Hold("2", 0.1);
        yard.Run(0.55, () => Assert.True(yard.Speed < 0.01f));
        yard.Run(1);
        // The pull begins 0.7 s after the press. About 1.65 s have passed, which leaves 0.95 s of
        // pull and, at 25 m/s more each second, nearly 24 m/s. The tolerance of 2 m/s stands for
        // 0.08 s.
        double pulled = yard.World.Clock.Now - shot - 0.7;
        Assert.Equal(25 * pulled, yard.Actors.GetPlayerVelocity().Length(), 25 * 0.08);
        Assert.Equal(6, stamina - yard.Player.GetPlayerStamina(), 0.5f);
        // The greatest speed is kept, because the last one need not be it.
        yard.Run(1.1, () => fastest = MathF.Max(fastest, yard.Actors.GetPlayerVelocity().Length()));
        Assert.InRange(fastest, 40, 55.5f);
        yard.Press("Space");
        yard.Run(0.05);
        Assert.NotEqual(OnRope, yard.Actor);
        // Letting go does not keep the speed of the flight: from 40 m/s and more at its fastest,
        // 15 to 20 remain.
        Assert.InRange(yard.Actors.GetPlayerVelocity().Length(), 15, 20);
    }

    [Theory]
    [InlineData("24 0 37", "42 12 41")]
    [InlineData("33 0 22", "42 12 41")]
    public void On_a_bare_wall_a_climber_has_hold_however_aslant_he_comes(string start, string aim)
    {
        // He comes at the wall at x 42 about 13 degrees off the straight line in the first case (4
        // m aside on 18) and about 65 in the second (19 m aside on 9).
        using var yard = Begin(start, aim);
        yard.World.Commands.Run("give WallClimbing");
        yard.Hold("2", 0.1);
        yard.Run(2.5);
        Assert.Equal("WallClimbPlayerActor", yard.Actor);
        // He must hang near the height of 12 m that he aimed at, neither on the street nor on top.
        Assert.InRange(yard.Place.Y, 5, 13);
    }

    [Theory]
    [InlineData("0 0 40", "5 0 60")]
    [InlineData("-85 7 73.5", "-85 6 80")]
    [InlineData("0 0 40", "0 30 80")]
    public void Ground_water_and_sky_take_no_rope_and_he_is_told_why(string start, string aim)
    {
        using var yard = Begin(start, aim);
        yard.Hold("2", 0.3);
        // The actor shows that no rope has carried him off, and the notice gives the reason.
        Assert.Equal((OnFoot, SituationType.NoThrow), (yard.Actor, yard.Find<Notification>().Current));
    }

    [Fact]
    public void Somebody_ten_metres_off_lands_before_his_feet()
    {
        using var ring = new Ring();
        ring.Cheat("give Rope");
        var man = ring.Spawn(Ring.PasserBy, 0, 10);
        ring.Run(0.3);
        // The man may have walked a little, so his place is read only now. The invariant format
        // keeps the decimal point that the command expects, whatever the machine's language.
        ring.Yard.Act(FormattableString.Invariant($"aim 0 61.2 {man.GetInstancePosition().Z}"));
        ring.Yard.Hold("2", 0.1);
        ring.Until(() => man.CurrentState == NPCState.Ragdoll, 0.5);
        ring.Run(1.6);
        Assert.InRange(ring.DistanceOf(man), 0.3f, 2.2f);
        // The rope must bring the man to him, not him to the man.
        Assert.True(ring.Hero.Length() < 0.2f, $"He himself went to {ring.Hero}.");
    }

    /// <summary>Whoever walks right before him, and whoever is so small before a far tower that nobody means him.</summary>
    [Theory]
    [InlineData(1.2f, 25)]
    [InlineData(45, 60)]
    public void People_whom_he_does_not_mean_let_the_rope_pass_to_the_wall(float distance, float wall)
    {
        using var ring = new Ring();
        ring.Cheat("give Rope");
        // A wall 12 m wide and 10 m high behind the man, for the rope to reach once it has passed
        // him.
        ring.Build(new(0, 5, wall), new(12, 10, 1));
        var man = ring.Spawn(Ring.PasserBy, 0, distance);
        ring.Run(0.3);
        ring.Yard.Act(FormattableString.Invariant($"aim 0 61.2 {man.GetInstancePosition().Z}"));
        ring.Yard.Hold("2", 0.1);
        Assert.Equal(OnRope, ring.Yard.Actor);
        ring.Run(0.6);
        // By now the rope has had time to strike, so the man would lie on the ground if it had met
        // him.
        Assert.NotEqual(NPCState.Ragdoll, man.CurrentState);
    }

    [Theory]
    [InlineData(25)]
    [InlineData(45)]
    [InlineData(40, 5)]
    public void Whoever_is_pulled_from_afar_lands_before_him_also_on_his_roof_and_does_not_knock_him(int distance, int height = 0)
    {
        using var ring = new Ring();
        ring.Cheat("give Rope");
        // The platform reaches from 15 m behind the hero to 5 m ahead of him, and its top lies at
        // the given height. It has to stand before he is put on it.
        if (height > 0) ring.Build(new(0, height / 2f, -5), new(20, height, 20));
        ring.PutHero(0, 0, height);
        var man = ring.Spawn(Ring.PasserBy, 0, distance);
        ring.Run(0.3);
        ring.Yard.Act(FormattableString.Invariant($"aim 0 61.2 {man.GetInstancePosition().Z}"));
        ring.Yard.Hold("2", 0.1);
        ring.Until(() => man.CurrentState == NPCState.Ragdoll, 0.5);
        // Watched all the way, since someone who flies past and comes back would look right at the
        // end.
        ring.Run(3.5, () => Assert.True(Ring.PlaceOf(man).Z > -5, $"He flies on to {Ring.PlaceOf(man)}."));
        Assert.Equal(100, ring.Yard.Player.GetPlayerHP());
        Assert.InRange(Vector3.Distance(Ring.PlaceOf(man), ring.Hero), 0.5f, 4.5f);
    }

    [Fact]
    public void A_throw_that_finds_no_hold_is_heard_and_costs_nothing()
    {
        using var yard = Begin("0 0 -55", "0 60 20");
        float stamina = yard.Player.GetPlayerStamina();
        var heard = new List<string>();
        yard.Hold("2", 0.1);
        // Sounds may be over before the time is up, so the names are gathered along the way.
        yard.Run(0.6, () => heard.AddRange(yard.World.Sound.Voices.Select(voice => voice.Clip.Name)));
        // Compared without tolerance: a throw in vain may not cost even a little.
        Assert.Equal((OnFoot, stamina), (yard.Actor, yard.Player.GetPlayerStamina()));
        Assert.Contains(heard, clip => clip.StartsWith("rope/throw"));
        Assert.Contains(heard, clip => clip.StartsWith("weapon/"));
    }

    [Theory]
    [InlineData(45, false)]
    [InlineData(35, true)]
    public void A_car_pulled_from_afar_stops_before_it_runs_him_over_and_so_does_a_wreck(int distance, bool isWreck)
    {
        using var ring = new Ring();
        ring.Cheat("give Rope");
        ring.Cheat($"spawn Vehicle/Car/SedanA {distance}");
        ring.Run(1);
        var depot = ring.Yard.Find<VehicleDepot>();
        // The vehicle is looked up again by this number later on, also after it has become a
        // wreck.
        int id = depot.Shown.ToArray().Single().ID;
        if (isWreck)
        {
            // Far more damage than the car can bear, dealt at its own place. The four seconds that
            // follow let the wreck come to rest.
            var shell = VehicleUtils.PlainHit(id, -1, 10_000, DamageType.Simple, depot.Find(id)!.Transform.Position, Vector3.UnitY);
            ring.Do(() => ring.Yard.Find<IUniversalDialer>().Dial<IHitReceiverManager>(id).Hit(shell));
            ring.Run(4);
        }
        ring.Yard.Act("aim spawned");
        ring.Yard.Hold("2", 0.1);
        ring.Run(6);
        // Measured between the middles, so 3 m still leaves room for the length of the car.
        Assert.InRange(Vector3.Distance(depot.Find(id)!.Transform.Position, ring.Yard.Place), 3, 6);
        Assert.Equal((100f, "DefaultPlayerActor"), (ring.Yard.Player.GetPlayerHP(), ring.Yard.Actor));
    }

    /// <summary>Seven hundred metres: faster than any car gets through the streets below.</summary>
    [Fact]
    [NeedsCity]
    public void From_the_Fish_Market_to_the_Needle_he_touches_no_street()
    {
        using var city = Yard.City(30);
        city.World.Commands.Run("give Rope");
        city.Do("to 46 21.5 -497 0");
        city.Run(3);
        double start = city.World.Clock.Now;
        // Each edge is aimed at from the roof reached before, so the order matters.
        foreach (string edge in (string[])["59.6 22.6 -332.6", "71.3 26.4 -164.9", "-66.3 37.4 -87.5"]) Fly(edge);
        // From the wall beside him he sees over this long roof.
        city.Act("aim -83 48 80");
        city.Hold("W+Shift", 0.6, Watch);
        foreach (string edge in (string[])["-99.9 24.6 101.2", "-105.8 23.6 139", "-114 19.5 192.5"]) Fly(edge);
        // Only the distance on the map counts here, not the height.
        Assert.InRange(Vector2.Distance(new(city.Place.X, city.Place.Z), new(-92, 196)), 0, 30);
        // Seven hundred metres in 25 to 50 s are 14 to 28 m/s.
        Assert.InRange((float)(city.World.Clock.Now - start), 25, 50);

        void Fly(string edge)
        {
            city.Act("aim " + edge);
            city.Hold("2", 0.1, Watch);
            // Waits at most 8 s, in 240 steps of a thirtieth. The on-foot actor alone is not
            // enough, as he may still be in the air with it.
            for (int i = 0; i < 240 && (city.Actor != OnFoot || !city.Actors.GetCurrentActor().IsOnGround()); i++) city.Run(1 / 30.0, Watch);
            // The edge stands on both sides only so that a failure names the flight that went
            // wrong.
            Assert.Equal((edge, OnFoot), (edge, city.Actor));
        }

        void Watch()
        {
            // The ray starts 1 m above his feet and is 2 m long, so it finds ground up to 1 m
            // below them. Roofs are allowed, and only the terrain layer counts as street.
            var below = city.World.Physics.Ray(city.Place + Vector3.UnitY, -Vector3.UnitY, 2, MissionLayers.FixedGround(city.World.Layers));
            Assert.False(below.Found && below.Collider!.Object.Layer == city.World.Layers[MissionLayers.Terrain], $"He stands on the street at {city.Place}.");
        }
    }

    [Theory]
    [InlineData("45 30 9", 100, true)]
    [InlineData("42 8.2 9", 0, false)]
    public void A_press_in_vain_gets_one_answer_the_rope_that_falls_short_or_a_refusal(string aim, float stamina, bool misses)
    {
        using var yard = Begin("0 0 27", aim);
        // Adding the difference sets stamina to exactly the wanted value, so from 100 to 0 it adds
        // -100.
        yard.Player.AddStamina(stamina - yard.Player.GetPlayerStamina());
        var heard = new HashSet<string>();
        yard.Hold("2", 0.1);
        yard.Run(0.6, () => heard.UnionWith(yard.World.Sound.Voices.Select(voice => voice.Clip.Name)));
        // Exactly one of the two sounds may be heard. With full stamina he aims 21 m above the
        // roof and the rope is thrown in vain. With none he aims at an edge in reach and is
        // refused.
        Assert.Equal((misses, !misses), (heard.Any(name => name.Contains("rope/throw", StringComparison.Ordinal)), heard.Contains("ui/refused")));
        Assert.Equal(SituationType.NoThrow, yard.Find<Notification>().Current);
    }

    /// <summary>
    /// Returns a yard with the hero at the start, heading 90, already aiming. The pauses let him
    /// settle before he aims and let the aim take effect before a key is pressed. The caller has to
    /// dispose of it.
    /// </summary>
    private static Yard Begin(string start, string aim)
    {
        var yard = new Yard();
        yard.World.Commands.Run("give Rope");
        yard.Do($"to {start} 90");
        yard.Run(0.5);
        yard.Act("aim " + aim);
        yard.Run(0.1);
        return yard;
    }
}
