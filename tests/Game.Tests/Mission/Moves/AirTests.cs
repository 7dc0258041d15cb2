/*
 * Drives the hero through falling, gliding and powered flight in a simulated yard and checks which
 * mode he is in, where he is and what it cost him. A test makes a Yard, most often through With,
 * which also gives him his gear. Console commands then place him, with x, height, z and an
 * optional heading, keys are held for simulated seconds, and the actor name, place, speed and
 * health are read. Time passes only while the yard runs, so the order of holds and runs is part of
 * each scenario. Heading 0 faces +Z, which is why walls are built at a greater Z than his start.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Global.Storage;
using Halyard.Game.Launch.Previews;
using Halyard.Game.Mission.Actor.KnockedDown;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Moves.Falling;
using Halyard.Game.Mission.Moves.Flying;
using Halyard.Game.Mission.Moves.Swimming;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Moves;

public sealed class AirTests
{
    /// <summary>
    /// These are compared with yard.Actor, the name of the mode he is in. A renamed class carries
    /// the nameof constants along, while the literal names below would only fail when the tests
    /// run.
    /// </summary>
    private const string Falling = nameof(FreeFallPlayerActor), Gliding = nameof(ParachutePlayerActor), Flying = nameof(FlyPlayerActor);
    private const string OnFoot = "DefaultPlayerActor", Bedsheet = "Item/Parachute/Infantry", Jetpack = "Item/Parachute/Jetpack", Wing = "Item/Parachute/Glider";
    private const string Suit = "SteelSuitComplex", Pistol = "Weapon/Pistol/Pistol9mm";

    [Fact]
    public void A_drop_of_nine_metres_is_a_jump_and_opens_no_canopy()
    {
        using var yard = With(Bedsheet);
        yard.Do("to 60 9 -60");
        // The list holds the modes in the order they appear, so a single OnFoot means that no fall
        // and no glide came between, although X is held from 0.3 seconds on.
        Assert.Equal([OnFoot], SwimTests.ModesDuring(yard, each =>
        {
            yard.Run(0.3, each);
            yard.Hold("X", 2, each);
        }));
    }

    [Fact]
    public void A_drop_of_forty_metres_glides_and_ends_in_one_blast_that_spares_him()
    {
        var blasts = new Blasts();
        // The recorder takes the place of the explosion manager, so the blast of the landing is
        // noted and harms nobody.
        using var yard = new Yard(neighbours: blasts);
        yard.Do("to 60 40 -60");
        yard.Run(0.7);
        Assert.Equal(Falling, yard.Actor);
        Assert.Equal(10, yard.Speed, 0.05f);
        float height = yard.Place.Y, longestStep = 0, farthestCamera = 0;
        Assert.Equal([Falling, OnFoot], SwimTests.ModesDuring(yard, each => yard.Run(4, () =>
        {
            // Run takes one callback per frame, so the sampler of the modes has to be called from
            // here, or the list would stay without them.
            each();
            (height, longestStep) = (yard.Place.Y, MathF.Max(longestStep, height - yard.Place.Y));
            // This keeps the greatest height of the camera above him during the fall and the
            // landing. It has to end between 1 and 3 metres, so the camera neither sinks to his
            // feet nor stays behind in the sky.
            farthestCamera = MathF.Max(farthestCamera, yard.Find<ICameraManager>().GetGameCameraPosition().Y - yard.Place.Y);
        })));
        // The longest drop within one frame bounds the speed of the fall from both sides. The
        // tuple above reads the old height before it is replaced: from 20 to 19.4 gives a step of
        // 0.6.
        Assert.InRange(longestStep, 0.3f, 0.9f);
        Assert.InRange(farthestCamera, 1, 3);
        Assert.Equal([ExplosionType.GroundSmashHeavy], blasts.Types);
        // The recorder does no damage, so full health alone would not prove that the blast spares
        // him. His own collider must be among the ignored ones.
        Assert.Contains(yard.Player.GetCurrentPlayerPresenter().GetMainCollider(), blasts.Spared);
        Assert.Equal(100, yard.Player.GetPlayerHP());
    }

    [Theory]
    [InlineData("", "LandFromFall")]
    [InlineData("wear Stat/Defence/Fall/lvl1", "LandRolling")]
    public void Whoever_has_learnt_to_fall_rolls_on(string learns, string landing)
    {
        using var yard = new Yard();
        if (learns != "") yard.Do(learns);
        yard.Do("to 60 40 -90");
        string? first = null;
        yard.Hold("W", 5, () =>
        {
            // He is still on foot for a moment at 40 metres, before the fall begins. The limit of
            // 1 metre keeps that state from being taken for the landing, and ??= keeps the first
            // state after it.
            if (yard.Actor == OnFoot && yard.Place.Y < 1) first ??= yard.Body.State().Name;
        });
        Assert.Equal(landing, first);
    }

    [Fact]
    public void Two_metres_of_water_catch_him_without_a_blast()
    {
        var blasts = new Blasts();
        using var yard = new Yard(neighbours: blasts);
        // He starts 12 metres short of the middle of the pool because the fall carries him
        // forward. Invariant formatting keeps a decimal comma of the local culture out of the
        // command.
        yard.Do(FormattableString.Invariant($"to {YardScene.Pool.X} 42 {YardScene.Pool.Z - 12} 0"));
        yard.Run(0.7);
        Assert.Equal([Falling, nameof(SwimmingPlayerActor)], SwimTests.ModesDuring(yard, each => yard.Run(4, each)));
        Assert.Empty(blasts.Types);
    }

    [Theory]
    [InlineData(2)]
    [InlineData(0.9f)]
    [InlineData(0.3f)]
    public void A_long_fall_into_water_is_one_great_splash_and_no_blast(float depth)
    {
        using var yard = new Yard();
        using (yard.World.Enter())
        {
            // A centre at half the depth puts the bottom at 0 and the surface at the depth itself:
            // 0.9 metres is centred at 0.45 and reaches from 0 to 0.9.
            var lake = yard.World.Scenes.Active.AddObject("Lake").Add(new WaterBounds { Center = new(60, depth / 2, -60), Size = new(60, depth, 60) });
            yard.Find<IWaterManager>().AddBounds(lake);
        }
        yard.Do("to 60 42 -60");
        // A voice is seen in many frames, so it is kept by its start and clip name and counts
        // once, while a second splash with another start would count again.
        HashSet<(long, string)> heard = [];
        yard.Run(4, () => heard.UnionWith(yard.World.Sound.Voices.Select(voice => (voice.Start, voice.Clip.Name))));
        // Matching by the beginning of the name counts all variants of a sound together.
        int Count(string sound) => heard.Count(voice => voice.Item2.StartsWith(sound, StringComparison.Ordinal));
        Assert.Equal((1, 0), (Count("move/plunge"), Count("attack/explosion")));
    }

    [Theory]
    [InlineData("X", "MouseRight", "C")]
    [InlineData("PadB", "PadLeftTrigger", "PadA")]
    public void The_last_bedsheet_opens_glides_slows_for_the_aim_and_folds(string open, string aim, string fold)
    {
        using var yard = With(Bedsheet, Pistol);
        var hero = (BasePlayerPresenter)yard.Player.GetCurrentPlayerPresenter();
        Open(yard, open);
        // Opening has used up the only bedsheet, which the later press of the same key relies on.
        Assert.Equal(0, yard.Find<IStorageManager>().GetItemCount(Bedsheet));
        Assert.True(hero.Canopy is { IsActiveInTree: true });
        // The glide goes at 0.75 * 12 = 9 metres a second, and aiming halves that to 4.5.
        Assert.Equal(0.75f * 12, yard.Speed, 0.05f);
        Assert.Equal(-3.5f, yard.Actors.GetPlayerVelocity().Y, 0.05f);
        yard.Hold(aim, 1.5);
        Assert.Equal(0.75f * 12 / 2, yard.Speed, 0.05f);

        yard.Hold(fold, 0.1);
        Assert.Equal(OnFoot, yard.Actor);
        // Folding puts him in the mode on foot in mid-air. He needs this second to be falling
        // again, so that the next press could open a canopy if he had one left.
        yard.Run(1);
        yard.Hold(open, 0.1);
        Assert.Equal(Falling, yard.Actor);
        Assert.False(hero.Canopy is { IsActiveInTree: true });
        // The empty pack is gone until he has another.
        var pack = hero.GetPlaceholder(ClothesSlot.BackPack)!;
        Assert.False(pack.IsActive);
        yard.World.Commands.Run($"give {Bedsheet}");
        yard.Run(0.1);
        Assert.True(pack.IsActive);
    }

    [Theory]
    [InlineData("", "RunOut")]
    [InlineData("W", "LandRolling")]
    public void He_runs_out_a_glide_and_rolls_after_a_dive_and_his_canopy_settles_before_it_goes(string steers, string landing)
    {
        using var yard = With(Bedsheet);
        yard.Do("to 60 30 -90");
        yard.Run(0.8);
        yard.Hold("X", 0.1);
        string? first = null;
        var hero = (BasePlayerPresenter)yard.Player.GetCurrentPlayerPresenter();
        // The time of the landing depends on the steering, so he is run in half seconds until Note
        // has seen one. Sixty halves are the limit, so a glide that never ends fails instead of
        // hanging.
        for (int half = 0; first == null; half++)
        {
            Assert.True(half < 60, "He is still in the air after half a minute.");
            if (steers == "") yard.Run(0.5, Note);
            else yard.Hold(steers, 0.5, Note);
        }
        Assert.Equal(landing, first);
        yard.Run(3);
        // The canopy must outlast the landing by 3 seconds and be gone after 7. A canopy that is
        // null counts as gone too.
        Assert.True(hero.Canopy is { IsActiveInTree: true });
        yard.Run(4);
        Assert.False(hero.Canopy is { IsActiveInTree: true });

        void Note()
        {
            // No height is checked here, since he has left the ground mode before Note is first
            // called. Were he still in it, the wrong state would be noted at once and fail the
            // test.
            if (yard.Actor == OnFoot) first ??= yard.Body.State().Name;
        }
    }

    [Theory]
    [InlineData(Wing, 2, false)]
    [InlineData(Bedsheet, 2, false)]
    [InlineData(Wing, 0, true)]
    public void Only_who_still_falls_faster_than_fifteen_metres_a_second_is_hurt_by_a_wall(string item, double secondsOpen, bool hurts)
    {
        using var yard = With(item);
        yard.Do("to 60 140 -90");
        yard.Run(1.5);
        yard.Hold("X", 0.1);
        yard.Run(secondsOpen);
        // The wall is 1 metre thick and centred 1.5 metres ahead, so its face is 1 metre away and
        // he meets it at nearly the speed he has now.
        yard.Build(yard.Place + new Vector3(0, 0, 1.5f), new(20, 40, 1));
        yard.Hold("W", 0.5);
        Assert.Equal(hurts ? "RagdollPlayerActor" : Gliding, yard.Actor);
        // Hurt means a loss of more than 30 times his multiplier, below 70 health at a multiplier
        // of 1. The other cases only show that he lost no more than that.
        Assert.Equal(hurts, yard.Player.GetPlayerHP() < 100 - 30 * yard.Player.GetStatsMultiplier());
    }

    [Fact]
    public void A_wing_dives_fast_and_a_flare_holds_it_up_for_as_long_as_that_speed_lasts()
    {
        using var yard = With(Wing);
        yard.Do("to 60 240 -90");
        yard.Run(1.5);
        yard.Hold("X", 0.1);
        yard.Run(4);
        // Four seconds let the speed of the opening settle, so that the dive is measured against a
        // steady glide.
        float cruise = Speed();
        yard.Hold("W", 5);
        Assert.InRange(Speed(), cruise * 1.2f, 18.3f);
        // The first 2.5 seconds turn the dive into a climb and are left out. Only the next 1.5
        // must gain height, and 5 more use up the speed.
        yard.Hold("S", 2.5);
        float height = yard.Place.Y;
        yard.Hold("S", 1.5);
        Assert.InRange(yard.Place.Y - height, 0.5f, 4);
        yard.Hold("S", 5);
        // Then it stalls.
        Assert.True(-yard.Actors.GetPlayerVelocity().Y > 2.5f);

        // This is the length of the whole velocity, sinking included, as a dive gains much of its
        // speed downwards.
        float Speed() => yard.Actors.GetPlayerVelocity().Length();
    }

    [Fact]
    public void A_wing_glides_on_along_the_wall_ahead()
    {
        using var yard = With(Wing);
        Open(yard, "X");
        float wall = yard.Place.Z + 30;
        yard.Build(yard.Place with { Z = wall }, new(200, 80, 1));
        // No key is held, so he has to turn along the wall by himself. The mode is checked in
        // every frame, because a short crash would not show at the end.
        yard.Run(7, () => Assert.Equal(Gliding, yard.Actor));
        Assert.Equal(yard.Player.GetPlayerMaxHP(), yard.Player.GetPlayerHP());
        Assert.InRange(yard.Place.Z, wall - 10, wall);
        Assert.True(yard.Speed > 10);
    }

    /// <summary>Its flank meets his feet, which are not quite above it yet.</summary>
    [Theory]
    [InlineData(0.2f)]
    [InlineData(0.6f)]
    [InlineData(1)]
    public void Whoever_dives_onto_the_edge_of_something_low_lands_there_unharmed(float height)
    {
        using var yard = With(Wing);
        yard.Do("to 60 100 -90");
        yard.Run(1.5);
        yard.Hold("X", 0.1);
        // The key stays down from here on, through the loop and the landing, so he arrives still
        // diving.
        yard.Press("W");
        while (yard.Place.Y > 8) yard.Frame();
        var velocity = yard.Actors.GetPlayerVelocity();
        Assert.True(velocity.Length() > 15);
        // The drop to 1.4 - height divided by his sinking speed gives the time left, and the
        // velocity times that gives the place. From 8 metres with 0.2 he has 6.8 to fall and
        // arrives at 1.2, just below the top.
        var ahead = yard.Place + velocity * ((yard.Place.Y - 1.4f + height) / -velocity.Y);
        // The box reaches from 0 to 1.4 metres. Its middle is 1 metre beyond the computed place
        // and it is 1.6 deep, so its flank stands 0.2 metres ahead of his feet there.
        yard.Build(ahead with { Y = 0.7f } + new Vector3(0, 0, 1), new(4, 1.4f, 1.6f));
        yard.Run(2);
        Assert.Equal((OnFoot, yard.Player.GetPlayerMaxHP()), (yard.Actor, yard.Player.GetPlayerHP()));
    }

    [Theory]
    [InlineData(Jetpack, 26, 0)]
    [InlineData(Suit, 40, 15)]
    [InlineData(Suit + "+" + Jetpack, 40, 15)]
    public void He_hovers_over_heads_shoots_rises_sinks_sprints_only_in_the_suit_and_is_put_out_by_water(string gear, float speed, float staminaASecond)
    {
        // A plus sign joins several pieces of gear in one row, and each is given on its own before
        // the pistol.
        using var yard = With([.. gear.Split('+'), Pistol]);
        yard.Put(60, 0.05f, -90);
        yard.Hold("2", 1);
        var place = yard.Place;
        Assert.InRange(place.Y, 2.5f, 2.8f);
        var ammo = yard.Find<IPlayerWeaponManager>().GetEquippedWeaponControl(ShotSlot.Shoot)!.GetAmmo();
        int rounds = ammo.GetTotalAmmo();
        yard.Hold("MouseLeft", 1);
        yard.Run(1);
        // The lower bound of 1 shows that he did not simply run dry, the upper one that at least
        // one round was fired.
        Assert.InRange(ammo.GetTotalAmmo(), 1, rounds - 1);
        Assert.Equal(0, Vector3.Distance(place, yard.Place), 0.05f);

        yard.Hold("Space", 1);
        Assert.InRange(yard.Place.Y - place.Y, 8, 11);
        yard.Hold("C", 1.2);
        Assert.InRange(yard.Place.Y - place.Y, -1, 3);
        yard.Look(0, 30, 0.2);
        yard.Hold("W+Shift", 2);
        Assert.Equal(speed, yard.Actors.GetPlayerVelocity().Length(), 0.2f);
        // Two seconds of sprint at 15 a second leave 70 stamina. The jetpack alone keeps all 100
        // and its 26 metres a second, so Shift does nothing for it.
        Assert.Equal(100 - 2 * staminaASecond, yard.Player.GetPlayerStamina(), 0.7f);

        var dock = YardScene.Dock;
        // From 4 metres above the dock and 6 before it, the steep look downwards takes him into
        // the water, which must end the flight. The key then has to lift him out again.
        yard.Do(FormattableString.Invariant($"to {dock.X} {dock.Y + 4} {dock.Z - 6}"));
        yard.Hold("2", 0.1);
        yard.Look(0, -50, 0.2);
        yard.Hold("W", 0.9);
        yard.Run(2);
        Assert.Equal(nameof(SwimmingPlayerActor), yard.Actor);
        yard.Hold("2", 2);
        Assert.Equal(Flying, yard.Actor);
        Assert.True(yard.Place.Y > dock.Y);
    }

    [Theory]
    [InlineData(0.4, OnFoot)]
    [InlineData(1.5, Falling)]
    public void The_key_of_the_parachute_starts_the_jetpack_that_he_wears(double seconds, string mode)
    {
        using var yard = With(Jetpack);
        yard.Do("to 60 140 -90");
        yard.Run(seconds);
        Assert.Equal(mode, yard.Actor);
        // The fall is tested in both of its phases, since after 0.4 seconds he still counts as on
        // foot and after 1.5 he is falling.
        yard.Hold("X", 0.1);
        float height = yard.Place.Y;
        yard.Run(2);
        Assert.Equal(Flying, yard.Actor);
        Assert.InRange(height - yard.Place.Y, -1, 12);
    }

    [Theory]
    [InlineData(Jetpack, false)]
    [InlineData("ArchetypePack/Superhero", true)]
    public void Whoever_flies_with_free_hands_fires_a_rifle(string gear, bool fires)
    {
        using var yard = With(gear, "Weapon/Rifle/G4");
        yard.Put(60, 0.05f, -90);
        yard.Hold("2", 1);
        Assert.Equal(Flying, yard.Actor);
        var ammo = yard.Find<IPlayerWeaponManager>().GetEquippedWeaponControl(ShotSlot.Shoot)!.GetAmmo();
        int rounds = ammo.GetTotalAmmo();
        yard.Hold("MouseLeft", 1.5);
        // For the jetpack not a single round may be missing. The pistol does fire with the same
        // jetpack in the hover test, so it is the rifle that is held back.
        Assert.Equal(fires, ammo.GetTotalAmmo() < rounds);
    }

    [Fact]
    public void The_skill_of_flying_makes_him_faster()
    {
        using var yard = With(Jetpack);
        yard.Do("wear Stat/FlySpeed/lvl1");
        yard.Do("to 60 5 -90");
        yard.Hold("2", 0.1);
        yard.Look(0, 20, 0.2);
        yard.Hold("W", 2);
        // 26 is the speed of the jetpack without the skill, and the first level adds 12 percent:
        // 29.12 metres a second.
        Assert.Equal(26 * 1.12f, yard.Actors.GetPlayerVelocity().Length(), 0.1f);
    }

    [Theory]
    [InlineData("C", 0)]
    [InlineData("W", -60)]
    public void Without_haste_he_stops_before_a_wall_and_lands_on_his_feet(string key, float look)
    {
        using var yard = With(Jetpack);
        yard.Do("to 60 20 -90");
        yard.Build(new(60, 20, -60), new(20, 40, 1));
        yard.Hold("2", 0.1);
        float height = yard.Place.Y;
        yard.Hold("W", 4);
        Assert.Equal(Flying, yard.Actor);
        // The near face of the wall is at -60.5, so he has come within 2.5 metres of it without
        // passing it.
        Assert.InRange(yard.Place.Z, -63, -60.5f);
        Assert.Equal(height, yard.Place.Y, 0.5f);

        // He turns his back to the wall first, then either sinks straight down or flies down at 60
        // degrees. Both have to end on his feet with full health.
        yard.Look(180, look, 0.3);
        yard.Hold(key, 3);
        Assert.Equal(OnFoot, yard.Actor);
        Assert.Equal(yard.Player.GetPlayerMaxHP(), yard.Player.GetPlayerHP());
    }

    [Fact]
    public void Whoever_takes_off_right_before_a_wall_stays_there_until_he_wants_to_leave()
    {
        using var yard = With(Suit);
        // The face of the wall is at -60.5, only 0.4 metres ahead, and half a second without keys
        // must neither push him far off nor through.
        yard.Do("to 60 20 -60.9");
        yard.Build(new(60, 20, -60), new(20, 40, 1));
        yard.Hold("2", 0.1);
        yard.Run(0.5);
        Assert.Equal(Flying, yard.Actor);
        Assert.InRange(yard.Place.Z, -61.5f, -60.5f);
    }

    [Fact]
    public void A_sprint_into_the_ground_hurts_and_fells_him()
    {
        using var yard = With(Suit);
        yard.Do("to 60 50 -90");
        yard.Hold("2", 0.1);
        yard.Look(0, -70, 0.3);
        yard.Hold("W+Shift", 2.5);
        Assert.Equal(nameof(RagdollPlayerActor), yard.Actor);
        Assert.InRange(yard.Player.GetPlayerHP(), 1, yard.Player.GetPlayerMaxHP() - 30);
    }

    [Fact]
    public void A_flight_ends_at_a_thin_wall_and_with_its_gear()
    {
        using var yard = With(Suit);
        yard.Put(60, 0.05f, -90);
        yard.Hold("2", 0.5);
        yard.Do($"doff {Suit}");
        yard.Run(1);
        Assert.Equal(OnFoot, yard.Actor);

        yard.Do($"wear {Suit}");
        // At 40 metres a second and 30 frames he covers 1.33 metres a frame, many times the 0.05
        // of this wall. Looking only at where each frame ends would miss it.
        yard.Build(new(60, 20, -60), new(20, 40, 0.05f));
        yard.Hold("2", 0.5);
        yard.Look(0, 15, 0.2);
        yard.Hold("Shift", 2);
        Assert.Equal("RagdollPlayerActor", yard.Actor);
        Assert.True(yard.Place.Z < -60 && yard.Player.GetPlayerHP() < 85);
    }

    [Theory]
    [InlineData(45)]
    [InlineData(60)]
    public void A_sprint_that_meets_a_front_at_a_slant_goes_on_along_it(float degrees)
    {
        using var yard = With(Suit);
        // The wall runs along X, so its angle to his path is 90 less the heading: 60 degrees needs
        // a heading of 30.
        yard.Do(FormattableString.Invariant($"to 60 40 -90 {90 - degrees}"));
        yard.Build(new(60, 40, -65), new(160, 80, 1));
        yard.Hold("2", 0.1);
        yard.Hold("W+Shift", 3, () => Assert.Equal(Flying, yard.Actor));
        Assert.Equal(yard.Player.GetPlayerMaxHP(), yard.Player.GetPlayerHP());
        // The face is at -65.5, so he must be close to it and still moving fast, not stopped or
        // turned away.
        Assert.True(yard.Speed > 15 && yard.Place.Z > -70);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(30)]
    public void A_sprint_that_brushes_a_roof_skims_over_it(float slope)
    {
        using var yard = With(Suit);
        yard.Do("to 60 16 -90");
        // The flat box has its top at 5 metres and begins at -60. The slope tilts it sideways to
        // his path, so he has to follow a roof that is higher on one side.
        yard.Build(new(60, 0, -30), new(60, 10, 60)).Transform.Rotation = Rotations.Euler(0, 0, slope);
        yard.Hold("2", 0.1);
        yard.Look(0, -25, 0.1);
        yard.Hold("W+Shift", 2, () => Assert.Equal(Flying, yard.Actor));
        Assert.Equal(yard.Player.GetPlayerMaxHP(), yard.Player.GetPlayerHP());
        Assert.True(yard.Speed > 25 && yard.Place.Z > -45, $"{yard.Speed} {yard.Place}");
    }

    /// <summary>A ridge before his feet, and the corner of a house before his shoulder.</summary>
    [Theory]
    [InlineData(0, -20, 40)]
    [InlineData(10.3f, 0, 20)]
    [InlineData(8, 0, 20)]
    public void A_sprint_that_would_brush_an_edge_goes_on_past_it(float aside, float above, float width)
    {
        using var yard = With(Suit);
        yard.Do("to 60 40 -90");
        // In the first row the top is at 40.9, 0.9 above his start. In the second the house begins
        // 0.3 metres beside his middle, and in the third it reaches 2 metres past it, so he has
        // further to swerve.
        yard.Build(new(60 + aside, 40.9f + above, -30), new(width, 40, 10));
        yard.Hold("2", 0.1);
        yard.Hold("W+Shift", 3, () => Assert.Equal(Flying, yard.Actor));
        Assert.Equal(yard.Player.GetPlayerMaxHP(), yard.Player.GetPlayerHP());
        Assert.True(yard.Place.Z > 0);
    }

    [Fact]
    public void Whoever_is_felled_flies_off_at_a_press_from_where_he_lies()
    {
        using var yard = With(Suit);
        yard.Put(60, 0.05f, -90);
        yard.Do("push 0 2 4");
        yard.Run(0.3);
        yard.Hold("2", 0.1);
        // The key is already released when sampling starts, yet he is still a ragdoll then. The
        // press must therefore be kept until he can take off, without a walk in between.
        var modes = SwimTests.ModesDuring(yard, each => yard.Run(2.5, each));
        Assert.Equal([nameof(RagdollPlayerActor), Flying], modes);
        Assert.True(yard.Place.Y > 2);
    }

    /// <summary>
    /// The frame rate is fixed at 30 so that distances per frame stay the same from run to run. The
    /// items are given in order, and the caller owns the yard and has to dispose it.
    /// </summary>
    internal static Yard With(params string[] items)
    {
        var yard = new Yard(framesPerSecond: 30);
        foreach (string item in items) yard.World.Commands.Run($"give {item}");
        return yard;
    }

    /// <summary>
    /// Needs a yard whose hero already has a canopy. He falls for 1.5 seconds before the key, and
    /// the 2 seconds after it let the glide settle, so callers can measure it at once.
    /// </summary>
    private static void Open(Yard yard, string key)
    {
        yard.Do("to 60 140 -90");
        yard.Run(1.5);
        yard.Hold(key, 0.1);
        yard.Run(2);
        Assert.Equal(Gliding, yard.Actor);
    }

    /// <summary>
    /// Stands in for the explosion manager and only records what is asked of it.
    /// </summary>
    private sealed class Blasts : Component, IExplosionManager
    {
        public List<ExplosionType> Types { get; } = [];

        /// <summary>
        /// Holds the ignored colliders of the latest explosion only, and is empty, not null, when
        /// none were passed. Types by contrast keeps every call in order, so a second blast would
        /// show there.
        /// </summary>
        public Collider[] Spared { get; private set; } = [];

        public void InitExplosion(int initiatorID, ExplosionType explosionType, Vector3 point, HitCondition optionalConditions, Collider[]? ignoredColliders)
        {
            Types.Add(explosionType);
            Spared = ignoredColliders ?? [];
        }
    }
}
