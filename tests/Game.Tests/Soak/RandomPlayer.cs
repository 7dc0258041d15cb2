using System.Numerics;
using Halyard.Engine.Development;
using Halyard.Engine.Input;
using Halyard.Engine.Physics;
using Halyard.Game.Common;
using Halyard.Game.Content;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.Quests;
using Halyard.Game.Mission.Activity.Encounters;
using Halyard.Game.Mission.Activity.Turrets;
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.Location.Sectors;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Generators;
using Halyard.Game.Mission.Quest.Challenges;
using Halyard.Game.Mission.Things;
using Halyard.Game.Mission.Things.Props;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Vehicle.Actors;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Soak;

/// <summary>Presses any keys, and uses cheats to get everywhere and to have everything happen to him. All that he does follows from his seed.</summary>
internal sealed class RandomPlayer
{
    private const int DeedsKept = 80;

    /// <summary>An order for where there is nothing to go to.</summary>
    private const string Nothing = "hero heal 1";

    /// <summary>Seconds that he spends with the choices of a menu.</summary>
    private const double Patience = 10;

    /// <summary>Keys that take him somewhere or into something count more than the others.</summary>
    private static readonly Button[] Favourites = [Button.W, Button.W, Button.W, Button.W, Button.A, Button.D, Button.Shift, Button.Space, Button.E, Button.E,
        Button.MouseLeft, Button.MouseLeft];

    private static readonly Button[] MenuKeys = [Button.Up, Button.Down, Button.Left, Button.Right, Button.Enter, Button.Enter, Button.Q, Button.E, Button.R];

    private readonly Yard yard;
    private readonly Random random;
    private readonly List<string> deeds = [];

    /// <summary>Of the last pause: how it began and how it went on.</summary>
    private readonly List<string> choices = [];

    private readonly Button[] keys;
    private bool wantsIn;
    private readonly (double TimesAMinute, Func<string> Order)[] orders;

    public RandomPlayer(Yard yard, int seed)
    {
        this.yard = yard;
        random = new(seed);
        keys = [.. yard.World.Input.Bindings.All.SelectMany(binding => binding.Plus.Concat(binding.Minus)).Select(chord => chord.Last).Distinct().Where(IsPressed),
            .. Favourites, .. Favourites];

        var content = yard.Find<IDatabaseManager>();
        string[] items = Names<ShopItemInfo>(), vehicles = Names<VehicleInfo>(), people = Names<NPCInfo>(), forms = Names<ArchetypeInfo>();
        string[] others = [.. Names<BossInfo>(), .. Names<TransformerInfo>(), .. Names<TurretInfo>(), .. Names<PDOInfo>(), .. Names<PickupInfo>(), "Zone/Fire", "Jumper",
            "Podium"];
        string[] modes = [GameModeType.GlobalGame, GameModeType.Casino, GameModeType.ArenaBoss1, GameModeType.ExternalQuest0, GameModeType.Tutorial, GameModeType.None];
        string[] waves = Names<SpawnData>();
        string[] encounters = Names<BaseRandomEncounterInfo>(), challenges = Names<Challenge>();
        var book = yard.Find<IGlobalQuestManager>().Book;
        orders =
        [
            (4, () => $"give {Any(items)}"),
            // A tank that appears where he stands would throw him through the next wall, and one in the saloon would stand outside of its world.
            (1.5, () => Mode == GameModeType.Casino ? Nothing : $"spawn {Any(vehicles)} {random.Next(7, 12)}"),
            (2, () => $"spawn {Any(people)} {random.Next(3, 15)}"),
            (0.6, () => $"spawn {Any(others)} {random.Next(8, 20)}"),
            (0.7, () => $"give {Any(forms)}"),
            (1, () => $"hero wear Archetype/Default"),
            (0.4, () => $"quest start {Any(QuestsHere())}"),
            (1, () => "quest next"),
            (0.2, () => Any(["quest complete", "quest fail", "quest restart"])),
            (0.1, () => $"encounter {Any(encounters)}"),
            (0.2, () => $"challenge {Any(challenges)}"),
            (0.5, () => "stars"),
            (0.1, () => "stars reset"),
            (0.1, () => "arrest"),
            (0.2, () => "hero die"),
            (1, () => $"hero push {random.Next(-8, 9)} {random.Next(0, 8)} {random.Next(-8, 9)}"),
            (0.5, () => "hero heal 1000"),
            (0.2, () => "money 5000"),
            (0.1, () => $"date +{random.Next(1, 30)}"),
            (1, Somewhere),
            (1.5, ToVehicle),
            (0.1, () => $"mode {Any(modes)}"),
            (0.1, () => $"wave {Any(waves)} 3"),
            (0.1, () => "wheel"),
            (0.2, () => $"rent {Any(items)} {random.Next(5, 60)}"),
        ];

        // Those of other places would not find their ground.
        string[] QuestsHere() => [.. book.Quests.Select(quest => quest.QuestId).Where(id => (book.LineOf(id)?.GameMode ?? GameModeType.GlobalGame) == Mode)];

        string[] Names<T>() where T : class, IInfo => [.. content.GetAllInfoByType<T>().Select(info => info.GetName())];
    }

    /// <summary>What he did last, for whoever has to find out what went wrong.</summary>
    public string Story => string.Join('\n', deeds.Concat(choices));

    private string Mode => yard.World.Report.Take("mode")["mode"]!.GetValue<string>();

    /// <summary>What he does before the next frame of play.</summary>
    /// <param name="seconds">Length of the frame.</param>
    public void Play(double seconds)
    {
        var input = yard.World.Input;
        if (wantsIn) Put(Button.E, true);
        wantsIn = false;
        if (Happens(3 * seconds)) Put(Any(keys), true);
        if (Happens(5 * seconds)) Put(Any(keys), false);
        if (Happens(2 * seconds)) input.TurnView(new(random.Next(-120, 121), random.Next(-30, 31)));
        foreach (var (timesAMinute, order) in orders)
            if (Happens(timesAMinute / 60 * seconds)) Order(order());
    }

    /// <summary>What he does in a menu, a talk or a film. After a while he wants to get out.</summary>
    /// <param name="paused">Seconds since he last played.</param>
    public void Choose(double seconds, double paused)
    {
        if (paused <= seconds) choices.Clear();
        if (!Happens(4 * seconds)) return;
        // While another way back is held, Escape is no news.
        yard.World.Input.ReleaseAll();
        var key = paused < Patience || Happens(0.5) ? Any(MenuKeys) : Button.Escape;
        Keep(choices, DeedsKept / 2, FormattableString.Invariant($"   paused for {paused:0.0} s on {yard.World.Report.Take("screen")["screen"]}: {key}"));
        // A talk is left only by holding the key; a press opens the menu over it.
        if (key == Button.Escape && Happens(0.5)) yard.Hold("Escape", 1);
        else Tap(key);
        if (paused > Patience && Mode == GameModeManager.MenuScene) Order("mode GlobalGame");
    }

    public void Order(string order)
    {
        try
        {
            yard.World.Commands.Run(order);
            Note(order);
        }
        catch (CommandException refusal)
        {
            Note($"{order}: {refusal.Message.Split("Usage")[0]}");
        }
    }

    public void Note(string deed) => Keep(deeds, 0, FormattableString.Invariant($"{yard.World.Clock.Now,9:0.00} {deed}"));

    private static bool IsPressed(Button button) => button is not (Button.Escape or Button.PadStart or Button.WheelUp or Button.WheelDown);

    /// <summary>The first and the last ones.</summary>
    private static void Keep(List<string> lines, int first, string line)
    {
        lines.Add(line);
        if (lines.Count > DeedsKept) lines.RemoveAt(first);
    }

    private void Tap(Button key)
    {
        yard.World.Input.Set(key, true);
        yard.Frame();
        yard.World.Input.Set(key, false);
    }

    private void Put(Button key, bool isDown)
    {
        if (yard.World.Input.IsHeld(key) == isDown) return;
        yard.World.Input.Set(key, isDown);
        if (isDown) Note($"  {key}");
    }

    /// <summary>Before the driver's door of the nearest one, with the key in his hand.</summary>
    private string ToVehicle()
    {
        // Nobody else gets in, and a plane that stands there all at once is stuck in the next house.
        if (yard.Actor != nameof(DefaultPlayerActor)) return Nothing;
        if (yard.World.Scenes.FindComponent<VehicleScripting>()?.Find("vehicle") is not { } door) return Nothing;
        // Where a wall stands before the door, or no floor, nobody could have walked to it.
        var (physics, solids) = (yard.World.Physics, MissionLayers.Cover(yard.World.Layers));
        var body = Probe.Capsule(door + Vector3.UnitY * 0.5f, door + Vector3.UnitY * 1.6f, 0.3f);
        if (physics.Touches(body, solids) || !physics.IsBlocked(door + Vector3.UnitY * 0.5f, door - Vector3.UnitY * 2, solids)) return Nothing;
        Put(Button.E, false);
        wantsIn = true;
        return FormattableString.Invariant($"hero to {door.X:0.0} {door.Y:0.0} {door.Z:0.0}");
    }

    /// <summary>At a place of the map; on the stolen hill most of them are out of reach, far below.</summary>
    private string Somewhere()
    {
        // Before a door there is no room for a plane.
        if (yard.Actors.GetCurrentActor() is VehicleActor) return Nothing;
        var sectors = yard.Find<ISectorManager>();
        var places = (yard.World.Scenes.FindComponent<MapPlacesHelper>()?.Places ?? []).Select(place => place.PlacePoint.Position).Where(sectors.IsGameZone).ToArray();
        if (places.Length == 0) return Nothing;
        var place = Any(places);
        return FormattableString.Invariant($"hero to {place.X:0.0} {place.Y + 0.3f:0.0} {place.Z:0.0}");
    }

    private bool Happens(double chance) => random.NextDouble() < chance;

    private T Any<T>(T[] all) => all[random.Next(all.Length)];
}
