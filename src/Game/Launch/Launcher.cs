using Halyard.City.Storage;
using Halyard.Engine;
using Halyard.Engine.Content;
using Halyard.Engine.Input;
using Halyard.Engine.Logging;
using Halyard.Engine.Scenes;
using Halyard.Engine.Time;
using Halyard.Game.Common;
using Halyard.Game.Global.Consent;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Services;
using Halyard.Game.Global.Tutorial;
using Halyard.Game.Launch.Previews;
using Halyard.Game.Mission.Activity.Arena;
using Halyard.Game.Mission.Activity.Casino;

namespace Halyard.Game.Launch;

/// <summary>Creates a world that is ready to play. The program, the tests and the build all start here.</summary>
public sealed class Launcher
{
    public const string FirstMode = "Menu";

    /// <summary>The mode that starts a new game.</summary>
    public const string NewGame = "Tutorial";

    /// <summary>All game modes. A scene's name is what the game loads it by.</summary>
    public IReadOnlyList<GameMode> Modes { get; init; } =
    [
        new("Street", StreetScene.Blueprint),
        new("Clips", ClipSheetScene.Blueprint),
        new("Menu", MenuScene.Blueprint),
        new("City", CityPreview.Blueprint),
        new("GlobalGame", GlobalGameScene.Blueprint),
        new("Arena", new("Boss1Mission", GlobalGameScene.Build)),
        new("Casino", new("CasinoMission", GlobalGameScene.Build)),
        new("Yard", YardScene.Mission),
        new("QuestYard", YardScene.QuestMission),
        new("ShootingRange", ShootingRangeScene.Mission),
        new("Pastimes", PastimesScene.Mission),
    ];

    /// <summary>Valid names for <see cref="Start"/>.</summary>
    public IEnumerable<string> ModeNames => [NewGame, .. Modes.Select(mode => mode.Name)];

    /// <summary>The random seed of the world.</summary>
    public int Seed { get; init; } = World.UsualSeed;

    /// <summary>Start date of the calendar; null follows the device's clock.</summary>
    public DateTimeOffset? Date { get; init; } = Calendar.UsualStart;

    /// <summary>Authored files in place of the game's own.</summary>
    public ContentFolder? Content { get; init; }

    public ServiceLevel Services { get; init; }

    /// <summary>Whether anybody will look at the world.</summary>
    public bool IsDrawn { get; init; } = true;

    /// <summary>Whether new players start with the tutorial. Tests and scripts are practised players.</summary>
    public bool TeachesNewPlayers { get; init; }

    /// <summary>Whether trial services start with the scene that asks for consent.</summary>
    public bool AsksConsent { get; init; } = true;

    /// <summary>Scenes that are not modes.</summary>
    private static IReadOnlyList<SceneBlueprint> OtherScenes
        =>
        [
            GlobalScene.Blueprint, GlobalGameScene.Tutorial, MainLocationScene.Blueprint, GlobalGameScene.Aloft, MainLocationScene.Aloft,
            ArenaDock.Location, CasinoSaloon.Location, YardScene.Location, ShootingRangeScene.Location, PastimesScene.Location,
        ];

    /// <summary>Visits all screens of a world that shows the menu.</summary>
    public static ScreenTour Tour(World world) => new(world, Subjects.All);

    /// <summary>Starts the game. The scene of the mode is loaded when this returns, unless it need not wait.</summary>
    /// <param name="mode">One of <see cref="ModeNames"/>.</param>
    /// <param name="log">Takes what the world has to tell.</param>
    /// <param name="saveFolder">Where progress and settings are kept; without one they are forgotten.</param>
    /// <param name="waits">
    /// Whether frames wait for scenes that are being prepared, so that everything happens at the same step each time. For a person
    /// the window goes on meanwhile.
    /// </param>
    public World Start(string mode = FirstMode, Log? log = null, string? saveFolder = null, bool waits = true)
    {
        var chosen = Modes.FirstOrDefault(known => known.Name == (mode == NewGame ? FirstMode : mode))
            ?? throw new ArgumentException($"There is no mode \"{mode}\". Known are: {string.Join(", ", ModeNames)}.");
        var world = new World(log, Content, preferences: saveFolder == null ? null : Path.Combine(saveFolder, "preferences.json"), seed: Seed);
        world.Calendar.Start = Date;
        world.Picture.IsDrawn = IsDrawn;
        world.Picture.Album.Folder = saveFolder == null ? null : Path.Combine(saveFolder, "pictures");
        MissionLayers.AddTo(world);
        var faults = new Faults("content/input/bindings.json");
        world.Input.Bindings = Bindings.Load(world.Content.PathOf("input/bindings.json"), faults);
        foreach (string fault in faults.All) world.Log.Error(fault);
        world.Report.Add("mode", () => mode);
        GameReport.AddTo(world);
        foreach (var known in Modes) world.Scenes.Register(known.Scene);
        foreach (var scene in OtherScenes) world.Scenes.Register(scene);
        world.Scenes.WaitsForPreparation = waits;
        // Whoever looks at the menu for a moment finds the city built.
        if (!waits) CityStore.Foresee(world.Content);
        world.Companion<LocalServices>().Level = Services;
        world.Companion<Lessons>().AreForNewPlayers = TeachesNewPlayers || mode == NewGame;
        world.Scenes.Register(StartUpScene.Before(chosen.Scene.Name));
        world.Scenes.Load(Services == ServiceLevel.Trial && AsksConsent ? StartUpScene.Name : chosen.Scene.Name, LoadMode.Alone);
        world.Frame(0);
        return world;
    }
}
