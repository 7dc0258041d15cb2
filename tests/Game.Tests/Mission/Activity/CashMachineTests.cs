/*
 * Covers the cash machine game from the keys down to the path data. Most tests start a hack in a
 * yard with pastimes, drive the penny from corner to corner by push or by grab, and then compare
 * the handle, the money and the active actor. The others leave the yard out and check how paths
 * are mirrored, weighted, read and spaced. Corner 0 is the start and the last corner is the safe,
 * so loops over corners begin at 1, and reaching the last one ends the game.
 */
using System.Numerics;
using System.Text;
using Halyard.Engine.Content;
using Halyard.Engine.Maths;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.Activity.MiniGames.CashMachine;
using Halyard.Game.Mission.Activity.Places;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Police;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.Quests;

namespace Halyard.Game.Tests.Mission.Activity;

public sealed class CashMachineTests
{
    /// <summary>Reference pixels a second at which the penny stops at a corner by itself.</summary>
    private const float CarefulSpeed = 240;

    [Fact]
    public void Three_stars_pay_2100_once_and_1000_from_then_on_and_the_machine_rests_for_a_minute()
    {
        var save = Directory.CreateTempSubdirectory("halyard-cash-machine-");
        // The block ends the first yard before a second one opens the same save folder.
        using (var yard = Yard.WithPastimes(save.FullName))
        {
            yard.Hack();
            Assert.Equal(2100, yard.Rob());
            // 50 and 11 seconds lie on either side of the minute: the offer must still be closed
            // after the first wait, and the hack must work again after the second.
            yard.Run(50);
            Assert.False(yard.Find<IActivityOfferPanel>().Shown!.IsOpen);
            yard.Run(11);
            yard.Hack();
            Assert.Equal(1000, yard.Rob());
            Assert.Equal(0, yard.Find<IPoliceManager>().CurrentCriminalStars());
        }
        using (var later = Yard.WithPastimes(save.FullName))
        {
            // The lower pay in a new yard shows that the first win was read back from the save.
            later.Hack();
            Assert.Equal(1000, later.Rob());
        }
        save.Delete(recursive: true);
    }

    [Theory]
    [InlineData(true, 0)]
    [InlineData(true, 0.18)]
    [InlineData(false, 0)]
    public void Keys_and_stick_reach_the_safe_in_time(bool byKeys, double late)
    {
        using var yard = Yard.WithPastimes();
        for (int game = 0; game < 4; game++)
        {
            yard.Hack();
            double start = yard.World.Clock.UnscaledNow;
            for (int corner = 1; corner < yard.Path.Corners.Count; corner++)
            {
                yard.Push(corner, byKeys, CarefulSpeed);
                // The delay falls on the corners between the lines. After the last one the safe is
                // reached and there is nothing left to be late for.
                if (corner < yard.Path.Corners.Count - 1) yard.Run(late);
            }
            Assert.True(yard.World.Clock.UnscaledNow - start < 22);
            yard.Point(Vector2.Zero, byKeys);
            yard.Run(0.2);
            // Still paused but no longer in the hacking actor means that the game is won and the
            // reward is waiting to be closed.
            Assert.True(yard.IsPaused && yard.Actor != nameof(AtmHackingActor));
            yard.LeaveReward();
            // Outlasts the machine's minute of rest, or the next hack could not begin.
            yard.Run(61);
        }
    }

    /// <summary>Who pulls it carefully keeps two stars, also after he has slipped off once.</summary>
    [Theory]
    [InlineData(true, CarefulSpeed, 0, 1100)]
    [InlineData(false, 400, 1500, 2100)]
    public void A_slip_costs_one_line_and_three_stars_take_speed_and_brakes(bool slips, float cornerSpeed, float braking, int pay)
    {
        using var yard = Yard.WithPastimes();
        yard.Hack();
        int before = yard.Money;
        if (slips)
        {
            // An infinite corner speed sets no limit, so the penny is not slowed before the
            // corner.
            yard.Push(1, byKeys: true, float.PositiveInfinity);
            yard.Run(0.5);
            Assert.Equal(0, Vector2.Distance(yard.Path.Corners[1], yard.Path.Handle), 1f);
            yard.Push(2, byKeys: true, float.PositiveInfinity);
            yard.Run(0.1);
            // The unbraked push towards corner 2 leaves the penny near corner 1 again, so only
            // that one line is lost.
            Assert.InRange(Vector2.Distance(yard.Path.Corners[1], yard.Path.Handle), 0, 20);
        }
        // After the slip corner 1 is still held, so the way goes on from corner 2. Each push must
        // report success, or a second slip would pass unseen.
        for (int corner = slips ? 2 : 1; corner < yard.Path.Corners.Count; corner++) Assert.True(yard.Push(corner, byKeys: true, cornerSpeed, braking));
        yard.Point(Vector2.Zero, byKeys: true);
        yard.Run(0.2);
        yard.LeaveReward();
        Assert.Equal(pay, yard.Money - before);
    }

    [Fact]
    public void Every_corner_holds_a_slow_penny_that_is_pushed_on()
    {
        using var yard = Yard.WithPastimes();
        yard.Hack();
        // The last corner is left out because it ends the game instead of holding the penny.
        for (int corner = 1; corner < yard.Path.Corners.Count - 1; corner++)
        {
            Assert.True(yard.Push(corner, byKeys: false, CarefulSpeed));
            yard.Run(0.5);
            Assert.Equal(0, Vector2.Distance(yard.Path.Corners[corner], yard.Path.Handle), 1f);
        }
    }

    [Fact]
    public void A_push_where_no_line_leads_only_brakes_the_penny()
    {
        using var yard = Yard.WithPastimes();
        yard.Hack();
        var (start, second) = (yard.Path.Corners[0], yard.Path.Corners[1]);
        var way = Vector2.Normalize(second - start);
        yard.Point(way, byKeys: false);
        while (Vector2.Distance(start, yard.Path.Handle) < 70) yard.Frame();
        // Turns the direction by a quarter: (1, 0) becomes (0, 1). The penny is then between two
        // corners, where no line leads that way.
        yard.Point(new(-way.Y, way.X), byKeys: false);
        yard.Run(1.5);
        var resting = yard.Path.Handle;
        // The dot product with the unit direction gives the distance made along the first line. It
        // must be no less than the 70 already covered and must not pass the second corner.
        Assert.InRange(Vector2.Dot(resting - start, way), 70, Vector2.Distance(start, second));
        // The second reading tells a resting penny from one that still creeps.
        yard.Run(0.5);
        Assert.Equal(0, Vector2.Distance(resting, yard.Path.Handle), 1f);
    }

    [Fact]
    public void The_penny_goes_back_when_it_leaves_the_line_or_the_hand_lets_go_and_time_out_is_a_crime()
    {
        using var yard = Yard.WithPastimes();
        yard.Hack();
        var (start, second) = (yard.Path.Corners[0], yard.Path.Corners[1]);
        // Grabs one pixel beyond the permitted distance. The sign turns the offset towards the
        // middle of the screen: a start at height 400 is missed on the lower side of that number,
        // one at 100 on the higher.
        yard.Grab(start + new Vector2(0, ATMHackingView.MovableDistance + 1) * (start.Y > 280 ? -1 : 1));
        yard.Pull(second);
        Assert.Equal(start, yard.Path.Handle);
        yard.LetGo();

        yard.Grab(start);
        yard.Pull(Vector2.Lerp(start, second, 0.5f));
        Assert.True(Vector2.Distance(start, yard.Path.Handle) > 100);
        yard.LetGo();
        Assert.Equal(start, yard.Path.Handle);

        // Both ends lie on the path, but what is between them does not.
        yard.Grab(start);
        yard.MoveTo(yard.Path.Corners[^1]);
        yard.Frame();
        Assert.Equal((start, nameof(AtmHackingActor)), (yard.Path.Handle, yard.Actor));
        yard.LetGo();

        // Outlasts the time limit with no hand on the penny, so the game ends by itself.
        yard.Run(22);
        Assert.Equal((false, true, "DefaultPlayerActor"), (yard.IsPaused, yard.ShowsHud, yard.Actor));
        Assert.True(yard.Find<PoliceManager>().CurrentCriminalPoints() > 0);
        Assert.Equal(1500, yard.Money);
        yard.Hold("S", 0.5);
        Assert.True(yard.Speed > 1);
    }

    [Fact]
    public void Nobody_sticks_in_the_back_of_who_hacks()
    {
        using var yard = Yard.WithPastimes();
        var crowd = yard.Find<PedestrianManager>();
        // Returns the ID instead of the pedestrian, so that the crowd can be asked later whether
        // he is still there.
        int Put(float x, float z) => crowd.AddNewPedestrian(yard.Find<INPCManager>().CreateStatus("NPC/Tourist1"), new(x, 0.05f, z), Quaternion.Identity).GetInstanceID();
        int behind = Put(0.2f, 6.8f), neighbour = Put(3, 7);
        yard.Hack();
        Assert.Null(crowd.Find(behind));
        Assert.NotNull(crowd.Find(neighbour));
    }

    [Fact]
    public void Paths_come_mirrored_either_way_and_by_their_weight()
    {
        var random = new RandomSource(3);
        // The line has two points and the dot has none, so the length of a result tells which of
        // them was chosen.
        AtmScheme line = new SimpleAtmScheme(Vector2.One, Vector2.Zero, [Vector2.Zero, Vector2.One]), dot = new SimpleAtmScheme(Vector2.One, Vector2.Zero, []);
        HashSet<(Vector2, Vector2)> seen = [];
        // Width and height differ, so swapped axes would show. A result without exactly two points
        // goes in as a pair of zeros, which is not among the expected paths.
        for (int i = 0; i < 50; i++) seen.Add(line.CalculateScheme(8, 4, random) is [var from, var to] ? (from, to) : default);
        Assert.Equal([(new(0, 0), new(8, 4)), (new(0, 4), new(8, 0)), (new(8, 0), new(0, 4)), (new(8, 4), new(0, 0))],
            seen.OrderBy(path => path.Item1.X).ThenBy(path => path.Item1.Y));
        var either = new ComplexAtmScheme([new(dot, 1), new(line, 3)]);
        // Weights of 1 and 3 should give the line in about 750 of 1000 draws. The seed is fixed,
        // so the count is the same on each run.
        Assert.InRange(Enumerable.Range(0, 1000).Count(_ => either.CalculateScheme(1, 1, random).Length > 0), 700, 800);
    }

    [Theory]
    [InlineData("{ }", "\"paths\" is missing.")]
    [InlineData("{ \"paths\": [] }", "\"paths\" is empty.")]
    [InlineData("{ \"paths\": [{ \"size\": [2, 2], \"points\": [] }] }", "\"points\" is empty.")]
    public void A_machine_without_a_path_is_a_fault(string rules, string fault)
    {
        var faults = new Faults("paths");
        // What it returns is dropped, since only the reported fault matters here.
        ComplexAtmScheme.Read(new(DataValue.Parse(Encoding.UTF8.GetBytes(rules), faults)), "paths");
        Assert.Equal([$"paths(1): {fault}"], faults.All);
    }

    /// <summary>Nobody can cut across from one part of a path to another, and all lies within the screen.</summary>
    [Fact]
    public void Shipped_paths_keep_away_from_themselves()
    {
        var faults = new Faults("paths");
        var rules = AtmParameters.Read(new QuestData(DataValue.Read(ContentFolder.Find().PathOf("mini-games/cash-machine.json"), faults)));
        Assert.Empty(faults.All);
        var random = new RandomSource(1);
        for (int i = 0; i < 300; i++)
        {
            var path = rules.Scheme.CalculateScheme(1240, 560, random);
            // Clamping leaves a corner unchanged only if it already lies within the limits, here
            // 20 pixels in from each edge of 1240 by 560.
            Assert.All(path, corner => Assert.True(Vector2.Clamp(corner, new(20), new(1220, 540)) == corner, $"{corner}"));
            // Number a stands for the line from corner a - 1 to corner a. The inner loop starts at
            // a + 2 because neighbouring lines share a corner, and their gap would be 0.
            for (int a = 1; a < path.Length; a++)
                for (int b = a + 2; b < path.Length; b++)
                    Assert.True(Gap(path[a - 1], path[a], path[b - 1], path[b]) > 2 * rules.CriticalDistance, $"{string.Join(' ', path)}: {a} and {b}");
        }

        // Compares points a twentieth of each line apart and keeps the least distance, so the
        // result is an approximation as fine as that step.
        static float Gap(Vector2 a, Vector2 b, Vector2 c, Vector2 d)
        {
            float least = float.MaxValue;
            for (float s = 0; s <= 1; s += 0.05f)
                for (float t = 0; t <= 1; t += 0.05f) least = Math.Min(least, Vector2.Distance(Vector2.Lerp(a, b, s), Vector2.Lerp(c, d, t)));
            return least;
        }
    }
}
