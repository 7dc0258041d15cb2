/*
 * Plays the city game with a scripted player and writes figures to the test output. One run roams
 * the streets, fighting and fleeing for a quarter of an hour, and scales its counts up to an hour;
 * the other starts quests one after another and follows their marks. Both drive the game through
 * text commands whose failure is an ordinary event, so each has a local Try that catches it and
 * lets a little time pass. The loops are bounded by the game clock and therefore rely on every
 * branch advancing it.
 */
using System.Numerics;
using Halyard.Engine.Development;
using Halyard.Game.Content;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Shop;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest.Tasks;
using Halyard.Game.Mission.Scripting;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.Quests;

namespace Halyard.Game.Tests.Soak;

/// <summary>
/// Measures what an hour of trouble in the streets holds, for <c>TROUBLE</c> in <c>balance/economy.py</c>, and how long quests take. It checks
/// nothing, so it only runs when it is asked for, with <c>-explicit only</c>.
/// </summary>
public sealed class PaceTests(ITestOutputHelper output)
{
    /// <summary>
    /// Fifteen simulated minutes are a quarter of an hour, so the counts are divided by 0.25: five
    /// deaths are reported as 20.
    /// </summary>
    private const int FramesPerSecond = 20, Minutes = 15;

    /// <summary>After so many seconds this player gives up a quest.</summary>
    private const double MostSeconds = 200;

    /// <summary>Share of his health below which he has had enough.</summary>
    private const float Battered = 0.4f;

    /// <summary>Metres that he drives away at least and at most.</summary>
    private const float Near = 100, Far = 450;

    private static readonly GameStatisticsType[] Counted =
    [
        GameStatisticsType.KillPeople, GameStatisticsType.KillCops, GameStatisticsType.DestroyVehicles, GameStatisticsType.TheftVehicle,
        GameStatisticsType.GetPoliceStars, GameStatisticsType.ResetPoliceRate, GameStatisticsType.Headshot, GameStatisticsType.UseMedKit,
        GameStatisticsType.Walking, GameStatisticsType.Driving,
    ];

    /// <param name="weapon">What a player of that level has bought by then.</param>
    [Theory(Explicit = true), NeedsCity]
    [InlineData(3, "SMG/Chick")]
    [InlineData(14, "Rifle/G4")]
    [InlineData(24, "Rifle/LaserRifle")]
    public void An_hour_between_quests(int level, string weapon)
    {
        using var yard = Yard.City(FramesPerSecond);
        // The level seeds both this random and the world's, so the choices of a run can be
        // repeated.
        var (world, random) = (yard.World, new Random(level));
        world.Random.Seed(level);
        world.Commands.Run($"level {level}");
        // For doctors and fines.
        world.Commands.Run("money 200000");
        // The ammunition is named after the second half of the weapon, so SMG/Chick asks for
        // ChickAmmo. Three skill points a level make 42 at level 14.
        string[] belongings = [$"Weapon/{weapon}", $"Ammo/{weapon.Split('/')[1]}Ammo 9000", "Item/SmallMedkit 5", .. Skills(yard, 3 * level)];
        foreach (string item in belongings) world.Commands.Run($"give {item}");

        var (statistics, storage, people) = (yard.Find<IGameStatisticsManager>(), yard.Find<IStorageManager>(), yard.Find<NPCRegistry>());
        var places = world.Scenes.FindComponent<MapPlacesHelper>()!.Places.Select(place => place.PlacePoint.Position).ToArray();
        Dictionary<string, int> left = [];
        HashSet<int> dead = [];
        int deaths = 0, money = storage.Money;
        // Each round is one quarrel: recover, get onto his feet, provoke somebody, fight, then
        // flee or move on. After a fight that he won in good health he stays for the next one.
        for (double end = world.Clock.Now + Minutes * 60; world.Clock.Now < end;)
        {
            // Counted once before the loop that brings him back, however long that takes. An
            // arrest counts as well, since the condition is then not Alive.
            if (!IsAlive()) deaths++;
            // Or pays the fine, where he was arrested.
            while (!IsAlive()) yard.Hold("T", 1, Count);

            if (yard.Actors.IsCurrentActorHasVehicle()) Use();
            // Getting out takes time, so he waits up to 8 s for the actor on foot and then carries
            // on regardless.
            for (int seconds = 0; yard.Actor != nameof(DefaultPlayerActor) && seconds < 8; seconds++) Wait(1);
            // At the wheel he has taken a pistol.
            world.Commands.Run($"give Weapon/{weapon}");
            // Somebody takes offence, and others come to help.
            float beaten = Beaten();
            Try("go nearest 10");
            yard.Press("MouseLeft");
            Try("aim nearest 1.5");
            // Reached even if aiming failed, because Try swallows the command's exception.
            // Otherwise the trigger would stay down.
            yard.Press("MouseLeft", false);
            Try("fight 60", IsBattered);
            if (IsBattered())
            {
                Try("go vehicle 20");
                Use();
                Leave(60);
            }
            // Nobody is left here, or he is out of reach.
            else if (Beaten() == beaten) Leave(20);
        }

        const double Hours = Minutes / 60.0;
        output.WriteLine($"Level {level}, an hour: {string.Join(", ", Counted.Select(type => $"{type} {statistics.GetRate(type) / Hours:0}"))}, "
            + $"deaths {deaths / Hours:0}, money {(storage.Money - money) / Hours:0}");
        output.WriteLine(string.Join(", ", left.OrderByDescending(loot => loot.Value).Select(loot => $"{loot.Key} {loot.Value / Hours:0}")));

        bool IsAlive() => yard.Player.PlayerCurrentCondition() == PlayerGameCondition.Alive;

        bool IsBattered() => yard.Player.GetPlayerHP() < Battered * yard.Player.GetPlayerMaxHP();

        float Beaten() => statistics.GetRate(GameStatisticsType.KillPeople);

        void Leave(double seconds)
        {
            // Only places between 100 and 450 m away qualify. If there are none, the first place
            // on the map serves, so that the random pick has something to choose from.
            var near = places.Where(place => Vector3.Distance(place, yard.Place) is > Near and < Far).DefaultIfEmpty(places[0]).ToArray();
            var goal = near[random.Next(near.Length)];
            Try(FormattableString.Invariant($"go {goal.X} {goal.Z} {seconds}"));
        }

        // Gets into the vehicle before him, or out of his.
        void Use()
        {
            yard.Hold("E", 0.1, Count);
            Wait(3);
        }

        void Wait(double seconds) => yard.Run(seconds, Count);

        // Plays one action and steps the frames itself, so that Count sees each of them. When
        // isEnough becomes true, the callback throws the same exception as a failed action, which
        // is the way to break off a fight early. The half second after it keeps the outer loop
        // moving when one action after another fails at once.
        void Try(string line, Func<bool>? isEnough = null)
        {
            string[] words = line.Split(' ');
            try
            {
                world.Actions.Play(words[0], new(words[1..]), () =>
                {
                    yard.Frame();
                    Count();
                    if (isEnough?.Invoke() == true) throw new CommandException("That is enough.");
                });
            }
            catch (CommandException)
            {
                // Nobody there, no way or no luck: he does what comes next.
                Wait(0.5);
            }
        }

        // Runs after each frame. Escape goes down only while the clock stands still and the key is
        // not already held, so it is released in between and each press is a new one.
        void Count()
        {
            // Talks, notices and rewards.
            yard.Press("Escape", world.Clock.Scale == 0 && !world.Input.IsHeld(Engine.Input.Button.Escape));
            // Looks for dead people whom the player hit last. The set of ids comes last in the
            // condition and lets each body count once, although it may lie there for many frames.
            foreach (var npc in people)
                if (npc.Status.IsDead && npc.Status.LastHit.DamagerId == yard.Player.GetPlayerID() && dead.Add(npc.Id))
                    left[npc.Info.LootInfo.Name] = left.GetValueOrDefault(npc.Info.LootInfo.Name) + 1;
        }
    }

    /// <summary>Plays a quest as its marks say, whatever it is about, with the skills and a weapon of its hour. Some it cannot finish.</summary>
    [Fact(Explicit = true), NeedsCity]
    public void Each_quest_from_its_start_to_its_pay()
    {
        using var yard = Yard.City(FramesPerSecond);
        var world = yard.World;
        string[] belongings = ["Kick", "Rope", "Weapon/Rifle/G4", "Ammo/G4Ammo 9000", "Item/SmallMedkit 30", .. Skills(yard, 30)];
        // Frozen health keeps him from dying, so the time measured is that of the quest and not of
        // his recoveries.
        foreach (string line in (string[])["level 14", "freeze health on", "money 200000", .. belongings.Select(item => $"give {item}")])
            world.Commands.Run(line);
        var hands = yard.Find<ScriptHands>();
        // Leaves out quests that start another game mode, and takes a quest that appears in
        // several lines only once.
        var quests = yard.Find<IGlobalQuestManager>().Book.QuestLines.Where(line => line.GameMode == GameModeType.GlobalGame).SelectMany(line => line.QuestList)
            .Where(quest => !TaskKinds.Has<RunGameModeTask>(quest.TasksTemplate)).DistinctBy(quest => quest.QuestId);
        var ends = yard.Ends();
        foreach (var quest in quests)
        {
            ends.Clear();
            yard.In(() => yard.Quests.StartQuest(quest));
            // Some quests wait in a shop first, and the ready button has to be pressed before they
            // begin.
            if (yard.Quests.PreparingForQuest()) yard.In(yard.Find<IShopUIController>().OnReadyButtonClicked);
            yard.Run(0.1);
            // Unscaled time goes on while the game is paused, so a quest stuck in a dialogue still
            // reaches the limit.
            double began = world.Clock.UnscaledNow;
            while (yard.Quests.CurrentQuest == quest && world.Clock.UnscaledNow < began + MostSeconds)
            {
                // The order matters: a pause is closed first because nothing moves until then, and
                // enemies come before items and marks. With nothing to do he waits, which also
                // brings the limit nearer.
                if (yard.IsPaused)
                {
                    yard.Tap("Escape");
                    yard.Run(0.4);
                }
                else if (hands.Find("enemy") != null) Try("fight 40");
                else if (hands.Find("item") != null) Try("fetch 20");
                else if (hands.Find("mark") != null)
                {
                    var task = yard.Quests.CurrentTask;
                    Try("go mark 60 fast");
                    // If arriving did not finish the task, the place probably wants to be used, so
                    // he presses E once.
                    if (yard.Quests.CurrentTask == task) yard.Tap("E");
                    yard.Run(1);
                }
                else yard.Run(0.5);
            }
            // Read before the quest is failed below, since that could add an end of its own. An
            // empty list means that time ran out or the quest stopped without a result.
            string outcome = ends is [true, ..] ? "paid" : ends is [false, ..] ? "lost" : $"stopped at {yard.Quests.CurrentTask}";
            output.WriteLine($"{quest.QuestId}: {outcome} after {world.Clock.UnscaledNow - began:0} s");
            // A quest that is still running would get in the way of the next one.
            if (yard.Quests.CurrentQuest != null) world.Commands.Run("quest fail");
            // Brings him back on foot and out of menus before the next quest, with one key press a
            // second and at most 20 attempts.
            for (int seconds = 0; (yard.IsPaused || yard.Actor != nameof(DefaultPlayerActor)) && seconds < 20; seconds++)
            {
                yard.Tap(yard.IsPaused ? "Escape" : "E");
                yard.Run(1);
            }
        }

        void Try(string line)
        {
            try
            {
                yard.Act(line);
            }
            catch (CommandException)
            {
                yard.Run(0.5);
            }
        }
    }

    /// <summary>What a fighter learns first.</summary>
    private static IEnumerable<string> Skills(Yard yard, int points)
    {
        string[] stats = ["Stat/MaxHP", "Stat/HPRegen", "Stat/Defence/Bullets", "Stat/Rifle/Damage"];
        var skills = yard.Find<IDatabaseManager>().GetAllInfoByType<StatSkillInfo>();
        // Cheaper levels of each stat come first. Points are subtracted even when a skill is too
        // dear, so the first one that he cannot afford ends the list: with 5 points and prices 3,
        // 4 and 1 he gets only the first.
        foreach (var skill in skills.Where(skill => stats.Contains(skill.StatTypeName.Name)).OrderBy(skill => skill.StatLvl))
            if ((points -= (int)skill.CurrencyPrice) >= 0) yield return skill.GetName();
    }
}
