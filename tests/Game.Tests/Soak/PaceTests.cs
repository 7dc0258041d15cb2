using System.Numerics;
using Halyard.Engine.Development;
using Halyard.Game.Content;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Soak;

/// <summary>
/// Measures what an hour of trouble in the streets holds, for <c>HOUR</c> in <c>balance/economy.py</c>. Nothing there can be right or wrong,
/// so it only runs when it is asked for, with <c>-explicit only</c>.
/// </summary>
public sealed class PaceTests(ITestOutputHelper output)
{
    private const int FramesPerSecond = 20, Minutes = 15;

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
        var (world, random) = (yard.World, new Random(level));
        world.Random.Seed(level);
        world.Commands.Run($"level {level}");
        string[] belongings = [$"Weapon/{weapon}", $"Ammo/{weapon.Split('/')[1]}Ammo 9000", "Item/SmallMedkit 5", .. Skills(yard, 3 * level)];
        foreach (string item in belongings) world.Commands.Run($"give {item}");

        var (statistics, storage, people) = (yard.Find<IGameStatisticsManager>(), yard.Find<IStorageManager>(), yard.Find<NPCRegistry>());
        var places = world.Scenes.FindComponent<MapPlacesHelper>()!.Places.Select(place => place.PlacePoint.Position).ToArray();
        Dictionary<string, int> left = [];
        HashSet<int> dead = [];
        int deaths = 0, money = storage.Money;
        for (double end = world.Clock.Now + Minutes * 60; world.Clock.Now < end;)
        {
            if (!IsAlive()) deaths++;
            // Or pays the fine, where he was arrested.
            while (!IsAlive()) yard.Hold("T", 1, Count);

            if (yard.Actors.IsCurrentActorHasVehicle()) Use();
            for (int seconds = 0; yard.Actor != nameof(DefaultPlayerActor) && seconds < 8; seconds++) Wait(1);
            // At the wheel he has taken a pistol.
            world.Commands.Run($"give Weapon/{weapon}");
            // Somebody takes offence, and others come to help.
            float beaten = Beaten();
            Try("go nearest 10");
            yard.Press("MouseLeft");
            Try("aim nearest 1.5");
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
        output.WriteLine($"Level {level}, an hour: {string.Join(", ", Counted.Select(type => $"{type} {statistics.GetRate(type) / Hours:0}"))}, deaths {deaths / Hours:0}, money {(storage.Money - money) / Hours:0}");
        output.WriteLine(string.Join(", ", left.OrderByDescending(loot => loot.Value).Select(loot => $"{loot.Key} {loot.Value / Hours:0}")));

        bool IsAlive() => yard.Player.PlayerCurrentCondition() == PlayerGameCondition.Alive;

        bool IsBattered() => yard.Player.GetPlayerHP() < Battered * yard.Player.GetPlayerMaxHP();

        float Beaten() => statistics.GetRate(GameStatisticsType.KillPeople);

        void Leave(double seconds)
        {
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

        void Try(string line, Func<bool>? isEnough = null)
        {
            string[] words = line.Split(' ');
            Console.WriteLine($"{world.Clock.Now:0.0} {line} {yard.Actor} hp {yard.Player.GetPlayerHP():0} kills {statistics.GetRate(GameStatisticsType.KillPeople)}");
            try
            {
                world.Actions.Play(words[0], new(words[1..]), () =>
                {
                    yard.Frame();
                    Count();
                    if (isEnough?.Invoke() == true) throw new CommandException("That is enough.");
                });
            }
            catch (CommandException no)
            {
                Console.WriteLine($"{world.Clock.Now:0.0}   {no.Message}");
                // Nobody there, no way or no luck: he does what comes next.
                Wait(0.5);
            }
        }

        void Count()
        {
            // Talks, notices and rewards.
            yard.Press("Escape", world.Clock.Scale == 0 && !world.Input.IsHeld(Engine.Input.Button.Escape));
            foreach (var npc in people)
                if (npc.Status.IsDead && npc.Status.LastHit.DamagerId == yard.Player.GetPlayerID() && dead.Add(npc.Id))
                    left[npc.Info.LootInfo.Name] = left.GetValueOrDefault(npc.Info.LootInfo.Name) + 1;
        }
    }

    /// <summary>What a fighter learns first.</summary>
    private static IEnumerable<string> Skills(Yard yard, int points)
    {
        string[] stats = ["Stat/MaxHP", "Stat/HPRegen", "Stat/Defence/Bullets", "Stat/Rifle/Damage"];
        foreach (var skill in yard.Find<IDatabaseManager>().GetAllInfoByType<StatSkillInfo>().Where(skill => stats.Contains(skill.StatTypeName.Name)).OrderBy(skill => skill.StatLvl))
            if ((points -= (int)skill.CurrencyPrice) >= 0) yield return skill.GetName();
    }
}
