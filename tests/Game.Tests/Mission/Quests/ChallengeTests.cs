/*
 * Checks the challenges that start from the hero's own deeds and the score of a brawl. Tests in a
 * running yard send facts with Tell, or name blows to the brawl manager, and then let time run so
 * that the managers can take them in. Where exact figures matter, a ChallengeRun is fed by hand
 * instead: its context is filled, ProcessData reads it, and the status or the count is compared.
 * The curves of a challenge turn its target and the speed of the hero into time, money and
 * experience.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Common.Facts;
using Halyard.Game.Content;
using Halyard.Game.Global.Preference;
using Halyard.Game.Mission.Ability;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Messages;
using Halyard.Game.Mission.Hud.Notices;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Quest.Brawl;
using Halyard.Game.Mission.Quest.Challenges;
using Halyard.Game.Tests.Mission.Hero;
using static Halyard.Game.Tests.Mission.Quests.QuestYard;

namespace Halyard.Game.Tests.Mission.Quests;

public sealed class ChallengeTests
{
    [Fact]
    public void A_challenge_begins_by_itself_and_pays_for_speed_with_the_notice_key()
    {
        using var yard = Yard.WithQuests();
        var challenges = yard.Find<ChallengeManager>();
        // Tries a new vehicle each round until the challenge begins, fifty at most. A wreck that
        // is not his comes first in the round and must start nothing. Should a challenge of
        // another kind begin, that same check fails in the next round.
        for (int id = 0; challenges.Active?.Challenge.Kind != ChallengeKind.DestroyVehicle && id < 50; id++)
        {
            yard.Tell(new TrafficManagerContainer(id, IsPlayerKill: false));
            yard.Run(0.15);
            Assert.Null(challenges.Active);
            yard.Tell(new TrafficManagerContainer(id, IsPlayerKill: true));
            yard.Run(0.15);
        }
        var wrecks = challenges.Active!;
        // Whatever number was drawn, its own curves say what it is worth.
        (float factor, int money) = (Math.Min(wrecks.TargetCount / 4f, 1), yard.Money);
        // The time grows with the target up to four wrecks: a target of 2 gives 40 + 50 × 0.5 = 65
        // seconds, 4 or more give 90.
        Assert.Equal(40 + 50 * factor, wrecks.Duration, 0.01);
        // The wreck that set the challenge off counts as its first.
        Assert.Equal(1, wrecks.CurrentCount);
        // Half of the time is let go on purpose, because the speed bonus checked below depends on
        // the share that is left.
        yard.Run(wrecks.Duration / 2);
        while (challenges.Active == wrecks)
        {
            yard.Tell(new VehicleDestroyedContainer(false));
            yard.Frame();
        }
        // He reads first what the key does now.
        yard.Run(0.5);
        // Finishing alone pays nothing; the money comes once the key has answered the notice.
        Assert.Equal(money, yard.Money);
        yard.Tap("T");
        yard.Run(0.5);
        // The factor is 1 for finishing plus the half of the time that is left, so 1.5, scaled
        // down for targets under four.
        var worth = wrecks.Challenge.MoneyCurve[wrecks.Challenge.RewardFactorCurve[1.5f * factor]];
        // The wrecks in the loop take a few frames beyond the half, which lowers the reward a
        // little; the tolerance of 40 covers that.
        Assert.Equal(money + worth, yard.Money, 40.0);
    }

    /// <summary>The notice of the reward waits while he is wanted.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Whoever_has_borrowed_the_last_vehicle_reads_at_once_that_he_has_done_it(bool isWanted)
    {
        using var yard = Yard.WithQuests();
        var (challenges, strip) = (yard.Find<ChallengeManager>(), yard.Find<IGameNotificationsUIController>());
        // By then the first notices of the place have been read.
        yard.Run(60);
        if (isWanted) yard.Cheat("stars");
        yard.Cheat("challenge Challenge/Thefts");
        yard.Run(0.5);
        // Being wanted keeps the strip of notices busy, which is the state in which the notice of
        // the reward would have to wait.
        Assert.Equal(!isWanted, strip.IsAtPeace);
        // It begins with its name and what it wants, whoever is after him.
        foreach (string line in (string[])["Lead", "Note"])
            Assert.True(yard.Find<ICommonGameView>().GetViewObject()!.FindNamed("Strip")!.FindNamed(line)!.IsActiveInTree);
        int target = challenges.Active!.TargetCount;
        // Goes on until the manager drops the challenge, with a new id for each theft so that none
        // can pass for a repetition.
        for (int id = 0; challenges.Active != null; id++)
        {
            yard.Tell(new TheftVehicleContainer(id));
            yard.Frame();
        }
        yard.Run(0.1);
        var messages = yard.Find<ICommonGameView>().GetViewObject()!.AllBelow<MessageStream>(withInactive: true).Single(stream => !stream.IsUrgent);
        string message = Assert.Single(messages.Shown).Text;
        Assert.StartsWith($"{target} of {target}", message);
        // When he is wanted the result has to stand in the message itself, as the notice can't
        // show yet; otherwise it is in the notice.
        Assert.Contains("Done in time", isWanted ? message : strip.Shown?.ViewParams.Text);
    }

    [Fact]
    public void A_race_car_that_was_lent_to_him_is_none_that_he_has_borrowed()
    {
        using var yard = Yard.WithQuests();
        yard.Cheat("challenge Challenge/Thefts");
        yard.Cheat("quest start Yard/Race");
        yard.Run(3);
        // The actor is checked together with the count: 0 means something only if he really sits
        // in the lent car.
        Assert.Equal(("CarPlayerActor", 0), (yard.Actor, yard.Find<ChallengeManager>().Active!.CurrentCount));
        yard.Cheat("quest fail");
    }

    /// <summary>The figures that players compare.</summary>
    [Fact]
    public void Four_wrecks_have_ninety_seconds_and_pay_most_of_the_best_in_half_of_them()
    {
        using var test = new TestWorld();
        var world = test.World;
        var wrecks = new Challenge
        {
            Kind = ChallengeKind.DestroyVehicle, Icon = "car", MinTargetCount = 4, MaxTargetCount = 8, DurationForTargetCurve = Lines((0, 40), (1, 90)),
            RewardFactorCurve = Lines((0, 0.4f), (1, 1), (2, 2)), MoneyCurve = Lines((0, 0), (0.5f, 900), (2, 4000)), ExperienceCurve = Lines((0, 0), (2, 90)),
        };
        var context = new ChallengeContext { DestroyedVehicles = 1 };
        var run = new ChallengeRun(wrecks, context, world);
        // No time has passed since the run was made, so it can't start yet although the wreck is
        // already in the context. After a tenth of a second it can.
        Assert.Equal(ChallengeStatus.None, run.ProcessData());
        world.Frame(0.1);
        Assert.Equal(ChallengeStatus.CanStart, run.ProcessData());
        run.Start();
        // The target is drawn between 4 and 8, and the curve is flat from 4 on, so the duration is
        // 90 whatever was drawn.
        Assert.Equal(90, run.Duration);
        // 450 frames of 0.1 make 45 seconds, exactly half of the 90.
        for (int i = 0; i < 450; i++) world.Frame(0.1);
        // One less than the target is enough because the wreck that began the run counts too.
        context.DestroyedVehicles = run.TargetCount - 1;
        Assert.Equal(ChallengeStatus.Finish, run.ProcessData());
        // With half of the time left the factor is 1.5, and its curve gives 1.5 again. Money lies
        // two thirds of the way from 900 to 4000, at 2966.67, and experience at 67.5; both lose
        // their fraction.
        Assert.Equal(new ChallengeReward(2966, 67), run.Finish());
    }

    [Theory, InlineData("quest"), InlineData("boss"), InlineData("stars"), InlineData("brawl")]
    public void None_begins_during_a_quest_beside_a_boss_or_while_anybody_is_after_him(string trouble)
    {
        using var yard = Yard.WithQuests();
        if (trouble == "boss") yard.Cheat("spawn Boss/Zombie 20");
        else if (trouble == "stars") yard.Cheat("stars");
        else if (trouble == "brawl")
        {
            // He has to outlast the fight, as his death would end the very trouble that is being
            // tested.
            yard.Cheat("freeze health on");
            yard.Cheat("spawn NPC/Story/Gull 4");
            yard.Run(4);
        }
        else yard.Begin(Wait);
        // Forty rounds of deeds that could start a challenge, so that finding none at the end is
        // no matter of luck.
        for (int id = 0; id < 40; id++)
        {
            yard.Tell(new KickObjectContainer(id));
            // Whoever takes a car from its driver may have to fight for it.
            if (trouble != "brawl") yard.Tell(new TheftVehicleContainer(id));
            yard.Run(0.15);
        }
        Assert.False(yard.Find<IChallengeManager>().HasActiveChallenge());
        if (trouble == "quest") yard.Cheat("quest fail");
    }

    [Fact]
    public void A_wall_counts_again_ten_metres_on_and_a_thing_is_kicked_once()
    {
        using var test = new TestWorld();
        var world = test.World;
        var context = new ChallengeContext();
        // The curves are empty because this run is never started or finished; just its counting is
        // looked at.
        ChallengeRun Of(ChallengeKind kind) => new(new Challenge { Kind = kind, Icon = "", DurationForTargetCurve = Lines(), RewardFactorCurve = Lines(),
            MoneyCurve = Lines(), ExperienceCurve = Lines() }, context, world);
        var (rope, kicks) = (Of(ChallengeKind.RopeShoot), Of(ChallengeKind.KickObject));
        List<(int, int)> counts = [];
        foreach (var (id, x) in (ReadOnlySpan<(int, float)>)[(7, 0), (7, 5), (7, 11), (8, 11), (7, 1)])
        {
            // Clears the facts of the round before, so that each pass of ProcessData sees a single
            // shot and a single kick.
            context.ClearAll();
            context.RopeShots.Add(new(id, new Vector3(x, 0, 0)));
            context.Kicks.Add(new(id));
            rope.ProcessData();
            kicks.ProcessData();
            counts.Add((rope.CurrentCount, kicks.CurrentCount));
        }
        // A shot counts if the wall is new or the place far enough from those counted before. At 5
        // it is too near to 0, at 11 it counts, and wall 8 counts at the same place. The last, at
        // 1, lies next to the first. Kicks go by id alone, so thing 7 counts once in four tries.
        Assert.Equal([(1, 1), (0, 0), (1, 0), (1, 1), (0, 0)], counts);
    }

    [Fact]
    public void A_brawl_lasts_from_blow_to_blow_and_the_police_make_it_dearer()
    {
        using var yard = Yard.WithQuests();
        var brawl = yard.Find<IBrawlScoreManager>();
        void Blow(string name) => yard.In(() => brawl.OnBrawlAction(name));
        int Record() => yard.Find<IPreferenceManager>().LoadValue("BrawlRecord", 0);
        // Striking a peaceful passer-by does not open a brawl; the blow against a car does.
        Blow("Brawl/PeacefulNPC");
        Assert.False(brawl.BrawlIsActive());
        Blow("Brawl/CivilCar");
        yard.Run(9);
        Blow("Brawl/CivilCar");
        yard.Run(9);
        // Eighteen seconds after the first car the brawl still goes on, so the second one renewed
        // its time. One and a half seconds later it is over, which puts the limit between 9 and
        // 10.5 seconds. The record is stored while the brawl is still running.
        Assert.Equal((true, 200), (brawl.BrawlIsActive(), Record()));
        yard.Run(1.5);
        Assert.False(brawl.BrawlIsActive());

        yard.Cheat("stars");
        yard.Cheat("stars");
        Assert.Equal(2, yard.Find<IPoliceManager>().CurrentCriminalStars());
        Blow("Brawl/PoliceCar");
        Assert.Equal(240, Record());
        // Losing the stars ends the brawl at once, with no wait for its time to run out.
        yard.In(() => yard.Find<IPoliceManager>().ResetCriminalPoints(sendStatistics: false, setCooldown: false));
        Assert.False(brawl.BrawlIsActive());
    }

    private static Curve Lines(params ReadOnlySpan<(float, float)> points) => Curve.Lines(points);
}

/// <summary>
/// Sends a fact straight to the fact manager, so nothing has to be wrecked or stolen for it. The
/// callers let at least one frame pass before they look at a challenge.
/// </summary>
file static class News
{
    public static void Tell<T>(this Yard yard, T fact) where T : struct, IFact => yard.In(() => yard.Find<IFactManager>().SendEvent(fact));
}
