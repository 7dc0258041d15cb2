/*
 * Checks where the hero reappears after a defeat and how he is brought back when he leaves the
 * world or sinks below its floor. The first test asks a PlayerRespawnContext directly, with
 * oracles answering for the police and the player. The others move him about in a running world by
 * command and watch his height while time passes. Enter and AssertComesBack carry the shared
 * steps: switching the mode and getting past its opening scenes, then dropping him below the
 * ground and waiting for his return.
 */
using System.Numerics;
using Halyard.City.Look.Landmarks.LanternRow;
using Halyard.Engine.Maths;
using Halyard.Game.Common;
using Halyard.Game.Common.Hits;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Location.Sectors;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.Moves.Falling;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Player;

public class ReturnTests
{
    /// <summary>
    /// The numbers are arbitrary ids. The police oracle calls 7 one of its own; 8 is somebody who
    /// is not.
    /// </summary>
    private const int Cop = 7, Gull = 8;

    [Fact]
    public void Where_he_wakes_up_depends_on_who_hurt_him()
    {
        using var test = new TestWorld();
        bool isUnderWater = false;
        // A null answer makes the oracle return the default of the asked type, so any id but 7 is
        // reported as no policeman.
        var police = Oracle.Make<IPoliceManager>((question, words) => question == nameof(IPoliceManager.IsIDCop) ? (int)words[0]! == Cop : null);
        // Captures the variable and not its value, so the loop below can send him under water
        // between two cases without building a new context.
        var hero = Oracle.Make<IPlayerManager>((question, _) => question == nameof(IPlayerManager.IsUnderWater) ? isUnderWater : null);
        var context = new PlayerRespawnContext(police, hero);
        (PlaceType Type, float Way)[] places =
        [
            (PlaceType.Home, 1), (PlaceType.Hospital, 90), (PlaceType.Hospital, 20), (PlaceType.Police, 30), (PlaceType.Port, 40),
            (PlaceType.Prison, 50),
        ];
        // The X coordinate doubles as the name of a place, so a single number tells where he wakes
        // up. Of the two hospitals the one at 20 is expected although the one at 90 is listed
        // first.
        context.Init(new MapPlacesHelper { Places = Array.ConvertAll(places, Place) }, PlaceType.Home);

        // Nobody has hurt him yet, so the place given to Init, home at 1, is the answer.
        Assert.Equal(1, WakesUpAt());
        (int Source, DamageType Damage, bool IsUnderWater, float Way, string Words)[] cases =
        [
            (Gull, DamageType.Bullet, false, 20, "Knocked out by a shot"), (Gull, DamageType.Acid, false, 20, "Knocked out"),
            (Cop, DamageType.Bullet, false, 30, "Knocked out by the police"),
            (-1, DamageType.Water, false, 40, "Drowned"), (Cop, DamageType.Water, false, 30, "Knocked out by the police"),
            (Cop, DamageType.Bullet, true, 40, "Drowned"),
        ];
        // The cases fix an order of precedence. Being under water wins over a policeman's shot
        // (40), a policeman wins over harm by water (30), harm by water alone leads to the port,
        // and whatever is left leads to the hospital.
        foreach (var (source, damage, isDiving, way, words) in cases)
        {
            isUnderWater = isDiving;
            context.RecordPlayerHit(source, damage);
            Assert.Equal((words, way), (context.DeadMessageKey, WakesUpAt()));
        }
        // Replaces the circumstances of the last hit: that one would still have led to the port at
        // 40, the arrest leads to the prison at 50.
        context.SetCurrentCircumstancesBusted();
        Assert.Equal(50, WakesUpAt());

        // The first override stands and the second is dropped, neither replacing it nor waiting
        // its turn: the readings below are 60 and then 50, never 70.
        context.OverrideSpawnPointForNextResurrect(new(new(60, 0, 0), Quaternion.Identity));
        context.OverrideSpawnPointForNextResurrect(new(new(70, 0, 0), Quaternion.Identity));
        // Who merely leaves the map returns to the usual place.
        Assert.Equal(50, context.UsualRespawnPoint.Position.X);
        Assert.Equal(60, WakesUpAt());
        Assert.Equal(50, WakesUpAt());

        // Reading ActualRespawnPoint uses up a pending override, so an additional call of this,
        // even for a message, would change what the next one returns.
        float WakesUpAt() => context.ActualRespawnPoint.Position.X;

        MapPlace Place((PlaceType Type, float Way) place)
        {
            var point = test.AddObject().Transform;
            point.Position = new(place.Way, 0, 0);
            return new(place.Type, "", point);
        }
    }

    [Fact]
    public void The_edge_of_the_world_warns_for_three_seconds_of_flight_and_puts_him_back_off_the_coast()
    {
        const float farthestLand = 1230, aeroplaneSpeed = 70;
        using var yard = new Yard();
        var sectors = yard.Find<ISectorManager>();
        var place = Vector3.Zero;
        while (sectors.IsGameZone(place)) place.X++;
        // The warning begins at the first whole unit outside the game zone; the search then goes
        // on outward from there to where he is taken back.
        float warnedFrom = place.X;
        while (!sectors.IsTeleportZone(place)) place.X++;

        // Three seconds at 70 a second ask for more than 210 units between warning and return. The
        // return must also begin before the outer limit of the world is reached.
        Assert.True(place.X - warnedFrom > 3 * aeroplaneSpeed && !sectors.OutOfWorldLimit(place));
        sectors.ClampPosByWorldLimit(place, Vector3.Zero, out var back, out _);
        // He must land beyond the farthest land, so as not to appear inside it, yet within the
        // line of warning, or he would be warned again at once.
        Assert.InRange(back.X, farthestLand, warnedFrom);
    }

    [Fact]
    public void Whoever_falls_off_the_edge_of_the_world_is_put_back()
    {
        using var yard = new Yard();
        yard.Do("to 150 5 0");
        double lowest = 0;
        // The lowest point is noted on the way because his final place alone would not show that
        // he ever fell.
        yard.Run(12, () => lowest = Math.Min(lowest, yard.Place.Y));
        Assert.InRange(lowest, -200, -60);
        Assert.True(yard.Place.Flat().Length() < 1 && yard.Place.Y > -0.1f, $"He is at {yard.Place}.");
    }

    [Theory]
    [InlineData("Casino", 0, -15)]
    [InlineData("Casino", 5.5f, -22)]
    [InlineData("Arena", 5, -5)]
    [InlineData("Arena", -18.5f, 3)]
    public void Whoever_is_pressed_into_the_floor_of_a_hall_comes_up_again(string mode, float x, float z)
    {
        using var yard = mode == "Casino" ? Yard.Saloon() : Yard.Dock();
        yard.Run(1);
        yard.Hold("Escape", 0.2);
        float floor = mode == "Casino" ? KeelSaloon.OnFloor(x, z).Y : 0, lowest = 0;
        // Invariant formatting keeps the decimal point in numbers such as 5.5 on systems that
        // write a comma, which would spoil the command.
        yard.Do(FormattableString.Invariant($"to {x} {floor - 0.9f} {z}"));
        yard.Run(2, () => lowest = Math.Min(lowest, yard.Place.Y));
        // Sinking less than 1.5 below the floor shows that he was lifted out where he stood, and
        // did not first fall through and get put back.
        Assert.True(lowest > floor - 1.5f && yard.Place.Y > floor - 0.2f, $"He sank from {floor} to {lowest} and is at {yard.Place}.");
    }

    [Theory]
    [InlineData("Casino")]
    [InlineData("Arena")]
    public void Whoever_falls_through_the_floor_of_a_hall_is_put_back(string mode)
    {
        using var yard = mode == "Casino" ? Yard.Saloon() : Yard.Dock();
        yard.Run(1);
        // The host greets him first.
        yard.Hold("Escape", 0.2);
        AssertComesBack(yard);
    }

    [Fact, NeedsCity]
    public void Whoever_is_below_the_ground_of_the_city_or_of_the_stolen_hill_is_put_back_even_in_the_first_lessons()
    {
        using var yard = Yard.City(50);
        AssertComesBack(yard);
        foreach (string mode in (string[])[GameModeType.ExternalQuest0, GameModeType.Tutorial])
        {
            Enter(yard, mode);
            // Makes sure that the second mode really has the lessons running; otherwise the check
            // after it would prove nothing about them.
            Assert.Equal(mode == GameModeType.Tutorial, yard.Find<IGameConditionManager>().IsTutorialActive());
            AssertComesBack(yard);
        }
    }

    [Fact, NeedsCity]
    public void Whoever_jumps_off_the_park_on_the_stolen_hill_glides_on_over_the_city()
    {
        using var yard = Yard.City(50);
        yard.World.Commands.Run("give Item/Parachute/Glider");
        yard.World.Commands.Run("quest pass TestLineExternal/Quest01");
        Enter(yard, GameModeType.ExternalQuest0);
        yard.Do("to 45 205 1110 200");
        yard.Run(0.6);
        yard.Hold("X", 0.1);
        yard.Run(12);
        yard.MeetHero();
        Assert.Equal(GameModeType.GlobalGame, yard.Find<IGameModeManager>().CurrentGameMode());
        Assert.IsType<ParachutePlayerActor>(yard.Find<ICurrentActorProcessor>().GetCurrentActor());
        // He started at 205. Losing between 10 and 85 units in more than twelve seconds is a
        // glide; a free fall would have taken far more.
        Assert.InRange(yard.Place.Y, 120, 195);
    }

    /// <summary>
    /// Leaves the hero standing in the given mode with time running. A clock at 0 is the sign that
    /// a talk or film still holds the game, and Escape is pressed until it moves. The limit of
    /// eight presses keeps a scene that won't end from hanging the test.
    /// </summary>
    private static void Enter(Yard yard, string mode)
    {
        yard.World.Commands.Run($"mode {mode}");
        yard.Run(3);
        yard.MeetHero();
        // A talk and a film come first.
        for (int i = 0; i < 8 && yard.World.Clock.Scale == 0; i++) yard.Hold("Escape", 0.8);
    }

    private static void AssertComesBack(Yard yard)
    {
        var start = yard.Place;
        yard.Do(FormattableString.Invariant($"to {start.X} {start.Y - 20} {start.Z}"));
        yard.Run(1);
        // After one second he must still be below, which shows that the command really put him
        // under the ground and that he is on his way down.
        Assert.InRange(yard.Place.Y, -100, start.Y - 18);
        yard.Run(20);
        // Looks for ground between one unit above his place and half a unit below it, and not for
        // the starting point, since he may be put back somewhere else.
        Assert.True(yard.World.Physics.IsBlocked(yard.Place + Vector3.UnitY, yard.Place - Vector3.UnitY / 2, MissionLayers.Ground(yard.World.Layers)),
            $"He fell from {start} and is at {yard.Place}.");
    }
}
