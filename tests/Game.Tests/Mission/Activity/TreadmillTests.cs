/*
 * Tests the treadmill at two levels. Some tests run whole games in the yard and check rewards,
 * falls, the menu and the HUD. Others drive Cadence and TreadmillParameters directly, without a
 * world, to measure what the timing and rate of taps are worth. In the yard, GetOn has to come
 * before any tap that shall count, as it waits until the actor reports a next landing.
 */
using Halyard.Game.Global.Buffs;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Activity.MiniGames.Treadmill;
using Halyard.Game.Mission.Activity.Places;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.Quests;

namespace Halyard.Game.Tests.Mission.Activity;

public sealed class TreadmillTests(ITestOutputHelper output)
{
    /// <summary>
    /// The pairs hold a rate and the multiplier earned beyond it: more than 1.7 points a second
    /// doubles them, more than 3.7 trebles them.
    /// </summary>
    private static readonly TreadmillParameters Rules = new(1.5f, [3, 4, 5], 30, 6, [new(1.7f, 2), new(3.7f, 3)], 1.2f, "", 0, new(new([]), new([])));

    [Theory]
    [InlineData("W")]
    [InlineData("A")]
    [InlineData("Space")]
    [InlineData("PadA")]
    public void A_tap_for_each_step_earns_three_stars_and_a_tailwind_and_less_money_the_next_time(string key)
    {
        using var yard = Yard.WithPastimes();
        var storage = yard.Find<IStorageManager>();
        var (money, points) = (storage.Money, storage.SkillPoints);
        var runner = yard.Find<TreadmillActor>();
        Train();
        Assert.Equal((1500, 1), (storage.Money - money, storage.SkillPoints - points));
        Assert.InRange(yard.Find<IBuffManager>().GetBuffTimeLeft("Buff/Sprinter"), 590, 600);
        // For a minute he only runs for his best score.
        Assert.NotNull(yard.Find<IActivityOfferPanel>().Shown!.CountsTo);
        Train();
        // Money and points are compared with those from before the first run, so equal totals mean
        // that this run paid nothing.
        Assert.Equal((1500, 1), (storage.Money - money, storage.SkillPoints - points));
        // It is paid as the place said at the start, also where it would pay again by the end.
        yard.Run(10);
        // The countdown still shows when the third run starts, so that run is unpaid, although the
        // countdown is gone a second after its end.
        Assert.NotNull(yard.Find<IActivityOfferPanel>().Shown!.CountsTo);
        Train();
        Assert.Equal((1500, 1), (storage.Money - money, storage.SkillPoints - points));
        yard.Run(1);
        Assert.Null(yard.Find<IActivityOfferPanel>().Shown!.CountsTo);
        Train();
        // The fourth run starts with no countdown and pays again, but only 2450 - 1500 = 950, and
        // no second skill point.
        Assert.Equal((2450, 1), (storage.Money - money, storage.SkillPoints - points));

        void Train()
        {
            yard.GetOn();
            while (yard.Actor == nameof(TreadmillActor))
            {
                yard.Frame();
                // The window is 0.04 seconds wide and a frame lasts about 0.017, so no landing
                // slips between two frames. A tap takes 0.2 seconds in all, which keeps it from
                // hitting the same landing twice.
                if (runner.ToLanding is > -0.02 and < 0.02) Tap();
            }

            // Nobody stops at once, and he shall see his stars all the same.
            for (int tap = 0; tap < 4; tap++) Tap();
            Assert.True(yard.IsPaused);
            yard.LeaveReward();
            float height = yard.Place.Y;
            // Once the reward is closed, a further tap, also one of Space, must leave him at the
            // same height.
            Tap();
            Assert.Equal(height, yard.Place.Y, 0.1f);
        }

        void Tap()
        {
            yard.Hold(key, 0.08);
            yard.Run(0.12);
        }
    }

    /// <summary>The later the presses, the less they bring. Hammering the key keeps him on the belt, but brings next to nothing.</summary>
    [Fact]
    public void Only_presses_in_step_count()
    {
        int exact = Run(late: 0.05), late = Run(late: 0.14), tooLate = Run(late: 0.18), wild = Run(every: 1 / 7.0);
        output.WriteLine($"50 ms late {exact}, 140 ms late {late}, 180 ms late {tooLate}, seven taps a second {wild}");
        Assert.InRange(exact, 400, 480);
        Assert.InRange(late, 120, 200);
        Assert.InRange(tooLate, 0, 20);
        Assert.InRange(wild, 0, 40);

        // Plays a whole run in steps of 0.01 seconds. With late given it presses once for each
        // landing, that much after it; otherwise it presses at a fixed interval, whatever the feet
        // do.
        int Run(double? late = null, double every = 0)
        {
            var cadence = new Cadence(Rules, start: 10);
            double last = double.NegativeInfinity, ahead = 1;
            int score = 0, points = 0;
            for (double time = 10; time < 10 + Rules.TotalTime; time += 1 / 100.0)
            {
                double before = ahead;
                ahead = cadence.ToLanding(time) + (late ?? 0);
                // With late 0.14, ahead falls to zero when ToLanding is at -0.14, so the press
                // comes 0.14 seconds after the landing. The comparison with before allows one
                // press for each crossing. In the other mode, last starts at negative infinity, so
                // the first press comes at once.
                if (late != null ? before > 0 && ahead <= 0 : time - last >= every)
                {
                    points += (int)cadence.Press(time);
                    last = time;
                }

                // Goes on to the next sample unless a profit window ends between this one and the
                // next. Only at such an end are the points multiplied by the factor for their rate
                // and then cleared, so a burst in one window does not raise the next.
                if ((int)((time - 10) / Rules.ProfitTime) == (int)((time + 0.01 - 10) / Rules.ProfitTime)) continue;
                score += points * Rules.GetMultiply(points / Rules.ProfitTime);
                points = 0;
            }
            return score;
        }
    }

    [Fact]
    public void Who_stops_flies_off_the_belt_and_loses_a_third_of_his_health()
    {
        using var yard = Yard.WithPastimes();
        yard.GetOn();
        // Brackets the moment of the fall: at 5.8 seconds without a tap he still runs unhurt, at
        // 6.2 he is a ragdoll.
        yard.Run(5.8);
        Assert.Equal((nameof(TreadmillActor), 100), (yard.Actor, yard.Player.GetPlayerHP()));
        yard.Run(0.4);
        Assert.Equal("RagdollPlayerActor", yard.Actor);
        // A third of 100 leaves about 67, with a tolerance of 2.
        Assert.Equal(67, yard.Player.GetPlayerHP(), 2f);
        yard.Run(6);
        Assert.Equal(("DefaultPlayerActor", true), (yard.Actor, yard.ShowsHud));
        Assert.True(yard.Place.Z < -1.5f);
        Assert.True(yard.Find<TreadmillProcessor>().FindNearest(yard.Place) != null);
    }

    /// <summary>At the first step, on the way to the belt, and once he runs.</summary>
    [Fact]
    public void Escape_leads_to_the_menu_at_any_moment()
    {
        using var yard = Yard.WithPastimes();
        // Gets on by hand, since GetOn would return only once taps count, and the moments before
        // that are to be tested too.
        yard.Put(8, 0.05f, -2.4f);
        yard.Hold("W", 0.3);
        yard.Run(0.3);
        yard.Tap("E");
        // Eight rounds, half a second of play apart. The first Escape has to pause, the second has
        // to resume with the same actor.
        for (double time = 0; time < 4; time += 0.5)
        {
            yard.Tap("Escape");
            Assert.True(yard.IsPaused, $"{time} s");
            yard.Tap("Escape");
            yard.Run(0.5);
            Assert.Equal((nameof(TreadmillActor), false), (yard.Actor, yard.IsPaused));
        }
    }

    [Theory]
    [InlineData("hero die")]
    [InlineData("arrest")]
    public void The_screen_that_goes_dark_over_a_runner_hides_the_HUD(string end)
    {
        using var yard = Yard.WithPastimes();
        yard.GetOn();
        yard.Cheat(end);
        yard.Run(0.5);
        Assert.Equal(("RagdollPlayerActor", false), (yard.Actor, yard.ShowsHud));
    }

    /// <summary>Taps in a window of two seconds, and what each of them counts.</summary>
    [Theory]
    [InlineData(9, 3, EffectAddition.SuperPuper)]
    [InlineData(8, 2, EffectAddition.Super)]
    [InlineData(4, 1, EffectAddition.Simple)]
    public void A_step_is_reached_only_beyond_its_rate(int taps, int multiply, EffectAddition effect)
    {
        // Nine taps in two seconds are 4.5 a second, beyond 4, and count threefold. Eight are
        // exactly 4, which is not beyond it, and count double. Four are exactly 2 and count once.
        var rules = new TreadmillParameters(2, [4], 30, 3, [new(2, 2), new(4, 3)], 2.5f, "", 0, new(new([]), new([])));
        Assert.Equal((multiply, (int)effect), (rules.GetMultiply(taps / 2f), rules.GetCeilIndexMultiplay(multiply)));
    }
}
