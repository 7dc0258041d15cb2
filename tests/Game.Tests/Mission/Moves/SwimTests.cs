/*
 * Plays a simulated yard with key presses and reads back where the hero is, which mode he is in,
 * what he hears and what it costs him to swim, dive and climb out. Afloat builds the yard, puts
 * him at an offset from Dock and lets him settle, so that a test starts with him swimming; two
 * tests build the yard themselves. Hold, Look and Run play time, and the callback handed to them
 * samples values meanwhile. ModesDuring turns such samples into the list of modes he went through.
 * Whoever gets a yard disposes it.
 */
using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.Game.Global.Notices;
using Halyard.Game.Launch.Previews;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Hud.Notices;
using Halyard.Game.Mission.Location.Placed;
using Halyard.Game.Mission.Moves.Swimming;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Moves;

public sealed class SwimTests
{
    /// <summary>
    /// These are compared as text with yard.Actor. The first two follow a rename of their class,
    /// while OnFoot is written out and has to be changed by hand.
    /// </summary>
    private const string Swimming = nameof(SwimmingPlayerActor), Diving = nameof(UnderwaterSwimmingPlayerActor), OnFoot = "DefaultPlayerActor";

    private static readonly Vector3 Dock = YardScene.Dock;

    [Fact]
    public void He_swims_two_metres_a_second_and_three_for_twelve_stamina()
    {
        using var yard = Afloat(-8, 2, yaw: 90);
        Assert.Equal(Dock.Y - 1.45f, yard.Place.Y, 0.03f);
        // Two seconds unmeasured bring him up to speed, so the start from rest doesn't lower the
        // average.
        yard.Hold("W", 2);
        // Strokes of 1.1 and 0.44 seconds drive him ahead, so whole ones count.
        Assert.Equal(2, SpeedOver("W", 2.22), 0.15f);
        // The first swim took him towards +X, so he goes back for the same stretch of water. His
        // own height is kept, which spares him another settling.
        yard.Put(Dock.X - 8, yard.Place.Y, Dock.Z + 2, yaw: 90);
        yard.Hold("W+Shift", 3);
        // Read after the three seconds of sprint, so only the measured 0.88 seconds count: 0.88 *
        // 12 = 10.56 points, give or take half a point.
        float stamina = yard.Player.GetPlayerStamina();
        Assert.Equal(3, SpeedOver("W+Shift", 0.88), 0.2f);
        Assert.Equal(stamina - 0.88f * 12, yard.Player.GetPlayerStamina(), 0.5f);

        float SpeedOver(string keys, double seconds)
        {
            var from = yard.Place;
            yard.Hold(keys, seconds);
            return Vector3.Distance(from, yard.Place) / (float)seconds;
        }
    }

    [Fact]
    public void The_key_for_pictures_of_himself_is_answered_in_water_too()
    {
        using var yard = Afloat(5, -8, yaw: 0);
        var urgent = yard.UrgentMessages;
        // Nothing may be shown beforehand, or the single message below could come from something
        // other than the key.
        Assert.Empty(urgent.Shown);
        yard.Hold("P", 0.1);
        Assert.Equal("For a photo, stand with your hands free", Assert.Single(urgent.Shown).Text);
    }

    [Fact]
    public void However_far_up_he_looks_his_head_stays_in_the_picture_and_the_camera_above_the_water()
    {
        using var yard = Afloat(5, -8, yaw: 180);
        float lowest = float.MaxValue;
        // The lowest height is kept over the whole turn, since a dip halfway would be gone by the
        // end. His feet float 1.45 below Dock.Y, so a camera more than 1.45 above them is above
        // that level.
        yard.Look(0, 90, 0.3, () => lowest = MathF.Min(lowest, yard.Eye.Transform.Position.Y - yard.Place.Y));
        yard.Run(0.5);
        var head = yard.Eye.ToView(yard.Place + Vector3.UnitY * 1.6f);
        Assert.True(lowest > 1.45f && head.Y is > 0.02f and < 0.5f, $"The camera was {lowest} above his feet, and his head is at {head}.");
    }

    /// <summary>Presses in time with the strokes get him farther than the key held, and hammering it does not pay.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void He_shoots_ahead_with_each_press_that_lets_the_glide_run_out(bool isDeep)
    {
        using var yard = Afloat(5, -8, yaw: 0);
        if (isDeep) yard.Hold("C", 1.5);
        // Swim(2, 2) never lets go of Shift, Swim(0.1, 1) taps it once a second, and Swim(0.05,
        // 0.15) taps it almost seven times a second. W stays down in between, so only the rhythm
        // differs.
        float held = Swim(2, 2), timed = Swim(0.1, 1), hammered = Swim(0.05, 0.15);
        Assert.InRange(timed, held * 1.2f, held * 2);
        Assert.InRange(hammered, 0, held * 1.1f);

        // Metres in a second, when he has swum like that for two.
        float Swim(double press, double every)
        {
            // The runs share one yard, so place and stamina are restored before each. The height
            // is left as it is, which keeps the deep case under water.
            yard.Put(Dock.X + 5, yard.Place.Y, Dock.Z - 8);
            yard.Player.AddStamina(100);
            // Two seconds in the same rhythm come first, so the measured second has neither the
            // start from rest nor the speed of the run before.
            Press(2);
            var from = yard.Place;
            float fastest = 0, slowest = 10;
            Press(1, () => (fastest, slowest) = (MathF.Max(fastest, yard.Speed), MathF.Min(slowest, yard.Speed)));
            // Only the timed run has to surge and glide: its top speed must be more than twice its
            // lowest. The other two are judged by distance alone.
            if (every == 1) Assert.True(fastest > 2 * slowest, $"From {slowest} to {fastest}.");
            return Vector3.Distance(from, yard.Place);

            void Press(double seconds, Action? each = null)
            {
                // Whole rounds are played, so hammering for 1 second takes 7 rounds of 0.15, or
                // 1.05 seconds. The 0.01 keeps a sum that ends a hair short of the goal from
                // starting another round.
                for (double time = 0; time < seconds - 0.01; time += every)
                {
                    // For the held key press is 2, and the minimum cuts it to the one second that
                    // is measured.
                    yard.Hold("W+Shift", Math.Min(press, seconds), each);
                    if (every > press) yard.Hold("W", every - press, each);
                }
            }
        }
    }

    [Theory]
    [InlineData(90, "Space", true)]
    [InlineData(120, "PadA", true)]
    [InlineData(0, "Space", false)]
    public void He_climbs_a_ledge_of_one_metre_and_no_wall_of_three(float yaw, string key, bool getsOut)
    {
        using var yard = Afloat(7, 7, yaw);
        // Brings him up against the ledge or the wall before the first press.
        yard.Hold("W", 3);
        // A press may come before he is in reach, so he gets up to six, half a second apart. They
        // end once he has left the water or his body is kinematic, so that no further press
        // disturbs a climb under way.
        for (int press = 0; press < 6 && yard.Actor == Swimming && !yard.Body.Body!.IsKinematic; press++)
        {
            yard.Hold(key, 0.1);
            yard.Run(0.4);
        }
        yard.Run(1.5);
        Assert.Equal(getsOut ? OnFoot : Swimming, yard.Actor);
        // Out of the water he stands one metre above Dock.Y; otherwise he must float at his usual
        // depth and not hang on the wall.
        Assert.Equal(Dock.Y + (getsOut ? 1 : -1.45f), yard.Place.Y, 0.06f);
    }

    [Fact]
    public void He_walks_out_over_a_slip_with_one_change_of_mode()
    {
        using var yard = Afloat(3, -7, yaw: 270);
        // A flicker between the two modes at the water's edge would add entries to the list, so
        // the exact list proves a single change.
        var modes = ModesDuring(yard, each => yard.Hold("W", 7, each));
        Assert.Equal([Swimming, OnFoot], modes);
        Assert.True(yard.Place.Y > Dock.Y || yard.Place.X < Dock.X - 10, $"He is at {yard.Place}.");
    }

    /// <summary>There are two ladders ahead, one on the far side of a pier behind him, and steps, which count if they begin in the water.</summary>
    [Theory]
    [InlineData(6, 5, 5)]
    [InlineData(5, 6, 5)]
    [InlineData(30, 20, 30)]
    [InlineData(160, 20, null)]
    public void The_nearest_way_out_is_marked_until_he_is_out(float toLadder, float toSteps, int? marked)
    {
        using var yard = new Yard(framesPerSecond: 30);
        // The foot of the steps lies a metre below the start, yet the mark is expected at the
        // height of the start: with toSteps 5 it is at start + 5 east, one metre above the foot.
        Vector3 start = Dock + new Vector3(3, 0, -7), east = Vector3.UnitX, foot = start + east * toSteps - Vector3.UnitY;
        using (yard.World.Enter())
        {
            var quay = yard.World.Scenes.Active.AddObject("Quay");
            // With toLadder 6 the ladders are 11 and 6 metres to the east and 4 to the west. The
            // one at -4 is the nearest in a straight line, but no row expects it to be marked.
            foreach (float distance in (ReadOnlySpan<float>)[toLadder + 5, toLadder, -4]) quay.AddChild("Ladder").Add(new QuayLadder(start + east * distance, east));
            quay.AddChild("Steps").Add(new WayUp([foot, foot + new Vector3(0, 4, 4), foot + new Vector3(2, 4, 4)]));
            // The scene is handed over only when ladders and steps are in it.
            yard.Find<WaysUp>().Take(quay.Scene);
        }
        yard.Put(start.X, start.Y, start.Z, yaw: 270);
        yard.Run(1.5);
        var marks = yard.Find<ITargetMarkManager>().Marks;
        // In the third row the steps at 20 are nearer than the ladder at 30 and still don't count.
        // In the last row even the nearer ladder ahead, at 160, gets no mark.
        Assert.Equal(marked is { } away ? [start + east * away] : [], marks.Select(mark => mark.WorldPosition));
        yard.Hold("W", 7);
        Assert.Equal(OnFoot, yard.Actor);
        // The same collection as above is read again, so Marks has to be a live view and not a
        // copy.
        Assert.Empty(marks);
    }

    [Fact]
    public void Air_lasts_25_seconds_then_water_hurts_and_he_surfaces_once()
    {
        using var yard = Afloat(0, 0, 0);
        yard.Hold("C", 1.5);
        Assert.Equal(Diving, yard.Actor);
        // He is heard to run out of it before it hurts, and to gasp when he comes up.
        bool isWarned = false, hasGasped = false;
        // Together with the 1.5 seconds of diving this makes 25, the last moment at which he must
        // still have full health.
        yard.Run(23.5, () => isWarned |= Hears("player/breath_short"));
        Assert.True(isWarned);
        Assert.Equal(100, yard.Player.GetPlayerHP());
        yard.Run(1);
        float health = yard.Player.GetPlayerHP();
        yard.Run(2);
        // One second later the loss is under way, and two seconds of it cost 10 times the
        // multiplier, or 5 a second.
        Assert.Equal(health - 10 * yard.Player.GetStatsMultiplier(), yard.Player.GetPlayerHP(), 0.2f);
        Assert.Equal(1, Chokes());
        Assert.Equal("You are drowning. Up: <key>Space</key>", yard.Find<IGameNotificationsUIController>().Shown?.ViewParams.ShortMessage);
        // Hold takes one callback, so the inner one has to call each() itself, or ModesDuring
        // would see no change.
        Assert.Equal([Diving, Swimming], ModesDuring(yard, each => yard.Hold("Space", 5, () =>
        {
            each();
            hasGasped |= Hears("player/gasp");
        })));
        Assert.True(hasGasped);
        Assert.Equal(0, Chokes());
        Assert.Equal(Dock.Y - 1.45f, yard.Place.Y, 0.03f);

        bool Hears(string sound) => yard.World.Sound.Voices.Any(voice => voice.Clip.Name.StartsWith(sound, StringComparison.Ordinal));

        // This prefix also matches player/breath_short, so the warning would be counted too if it
        // were still among the voices.
        int Chokes() => yard.World.Sound.Voices.Count(voice => voice.Clip.Name.StartsWith("player/breath", StringComparison.Ordinal));
    }

    [Fact]
    public void Whoever_is_not_let_drown_by_a_quest_comes_up_by_himself_when_he_can_lose_no_more()
    {
        using var yard = Afloat(0, 0, 0);
        using (yard.World.Enter()) yard.Player.FreezeHp(true, 0.9f);
        yard.Hold("C", 1.5);
        // No key is held for these 35 seconds, so the change to swimming is his own doing. The
        // situation must still be None afterwards, so the quest has not ended in a failure.
        Assert.Equal([Diving, Swimming], ModesDuring(yard, each => yard.Run(35, each)));
        Assert.Equal(SituationType.None, yard.Find<INotification>().Current);
    }

    /// <summary>The view from behind him points a little downwards, and would take him down again. Who looks down or has just dived stays under water.</summary>
    [Theory]
    [InlineData(true, 0, true)]
    [InlineData(true, -60, false)]
    [InlineData(false, 0, false)]
    public void Whoever_lets_go_just_below_the_surface_comes_up_by_swimming_ahead(bool wasRising, float look, bool comesUp)
    {
        using var yard = Afloat(0, -8, yaw: 0);
        yard.Hold("C", 1.2);
        // Rising for a moment is what sets the first two rows apart from the third, where he has
        // only dived.
        if (wasRising) yard.Hold("Space", 0.2);
        Assert.Equal(Diving, yard.Actor);
        yard.Look(0, look, 0.1);
        yard.Hold("W", 2);
        Assert.Equal(comesUp ? Swimming : Diving, yard.Actor);
    }

    [Fact]
    public void After_a_dive_the_sounds_of_the_place_come_back_softly()
    {
        using var yard = Afloat(0, 0, 0);
        float loudest = 0;
        yard.Run(5, () => loudest = MathF.Max(loudest, Life()));
        Assert.Equal(1, loudest);
        yard.Hold("C", 4);
        Assert.Equal(0, Life());
        float last = 0, steepest = 0;
        // The right side is worked out before either variable is set, so the step is taken against
        // the volume of the sample before. A limit of 0.05 means at least 20 samples from silence
        // to full, about two thirds of a second at 30 frames.
        yard.Hold("Space", 8, () => (steepest, last) = (MathF.Max(steepest, Life() - last), Life()));
        Assert.Equal(1, last);
        Assert.InRange(steepest, 0, 0.05f);

        float Life() => yard.World.Sound.Voices.Where(voice => voice.Clip.Name.StartsWith("ambient/city/life", StringComparison.Ordinal))
            .Sum(voice => voice.Source.Volume);
    }

    [Theory]
    [InlineData(3, true)]
    [InlineData(14, false)]
    public void Thrown_or_falling_into_deep_water_he_ends_at_its_surface(float height, bool isLimp)
    {
        using var yard = new Yard(framesPerSecond: 30);
        // Invariant writes a decimal point under any culture, so the command reads the same on
        // every machine.
        yard.Do(FormattableString.Invariant($"to {Dock.X} {Dock.Y + height} {Dock.Z - 6}"));
        if (isLimp) yard.Do("push 0 -8 0");
        // Starting from Dock.Y, this ends as his deepest point: he has to go under by at least one
        // metre and by no more than three.
        float lowest = Dock.Y;
        yard.Run(4, () => lowest = MathF.Min(lowest, yard.Place.Y));
        Assert.Equal(Swimming, yard.Actor);
        Assert.InRange(lowest, Dock.Y - 3, Dock.Y - 1);
    }

    [Fact]
    public void A_climb_that_is_cut_short_leaves_a_body_that_walks()
    {
        using var yard = Afloat(8.8f, 0, yaw: 90);
        yard.Hold("Space", 0.4);
        // Makes sure that the climb has begun, or the move below would interrupt nothing.
        Assert.Equal("Jump", yard.Body.State().Name);
        yard.Put(60, 0.5f, -60);
        yard.Hold("W", 1);
        Assert.Equal(0, yard.Place.Y, 0.05f);
        Assert.True(yard.Speed > 5);
    }

    /// <summary>
    /// The list starts with the present mode and grows only on a change, so neighbours differ and
    /// modes[^1] exists. A mode that comes and goes between two calls of the callback is missed.
    /// </summary>
    internal static List<string> ModesDuring(Yard yard, Action<Action> play)
    {
        List<string> modes = [yard.Actor];
        play(() =>
        {
            if (yard.Actor != modes[^1]) modes.Add(yard.Actor);
        });
        return modes;
    }

    private static Yard Afloat(float x, float z, float yaw)
    {
        var yard = new Yard(framesPerSecond: 30);
        yard.Put(Dock.X + x, Dock.Y, Dock.Z + z, yaw);
        // He is put at the height of Dock and needs this time to sink to his floating depth.
        yard.Run(1.5);
        Assert.Equal(Swimming, yard.Actor);
        return yard;
    }
}
