/*
 * Travels between the menu and the game's modes and checks scenes, loading screen, clock and
 * messages on the way. Most tests ask the mode manager for a mode inside desk.Do, let the desk run
 * for Load seconds and then compare the state. Several end in AssertPlays, which also opens and
 * closes the menu to prove that play can go on. Failures, lost devices and overlapping requests
 * must all lead to a usable game or back to the menu.
 */
using Halyard.City;
using Halyard.City.Storage;
using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Interface.Menu;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Loading;
using Halyard.Game.Global.Shop.Preview;

namespace Halyard.Game.Tests.Global;

public class JourneyTests
{
    /// <summary>Longer than the loading screen needs to take over.</summary>
    private const double Load = 2.5;

    /// <summary>
    /// Writes the events of a journey to the city and back into one list, so that their order
    /// across two senders can be compared as a whole. The screen must cover before the old scene
    /// goes and uncover after the last new one has come.
    /// </summary>
    [Fact]
    public void A_mode_is_played_behind_the_loading_screen_until_its_place_is_there()
    {
        using var desk = new MenuDesk();
        var heard = new List<string>();
        var scenes = desk.Get<ILoadSceneManager>();
        scenes.AddListener<BeforeLoadSceneEvent>(told => heard.Add($"before {told.SceneContainer}"), EventContextType.Global);
        scenes.AddListener<LoadSceneEvent>(told => heard.Add($"{told.Scene}"), EventContextType.Global);
        scenes.AddListener<BeforeUnloadSceneEvent>(told => heard.Add($"leaving {told.Scene}"), EventContextType.Global);
        // Asks for the mission's name while the event is being told: listeners must already see
        // the new mission when the old scene is gone, and an empty name on the way to the menu.
        scenes.AddListener<UnloadSceneEvent>(told => heard.Add($"left {told.SceneContainer}, now in \"{scenes.GetCurrentMissionName()}\""),
            EventContextType.Global);
        desk.Get<ILoadingUIController>().AddListener<LoadingEvent>(told => heard.Add(told.HasLoading ? "cover" : "uncover"), EventContextType.Global);

        desk.Do(() => desk.Get<IGameModeManager>().RunGameMode(GameModeType.GlobalGame));
        // Nothing has been waited for yet, but the mode and its mission already count as current,
        // while no location does.
        Assert.Equal((GameModeType.GlobalGame, true, false),
            (desk.Get<IGameModeManager>().CurrentGameMode(), scenes.IsMissionSceneLoaded("Mission0"), scenes.IsAnyLocationSceneLoaded()));
        desk.Wait(Load);
        desk.Do(() => desk.Get<IGameModeManager>().RunGameMode(GameModeType.None));
        desk.Wait(Load);
        Assert.Equal(
        [
            "before Mission0", "cover", "left Menu, now in \"Mission0\"", "Mission0", "before MainLocation", "MainLocation", "uncover",
            "before Menu", "leaving Mission0", "cover", "left Mission0, now in \"\"", "left MainLocation, now in \"\"", "Menu", "uncover",
        ], heard);
    }

    /// <summary>
    /// Compares three moments: the camera while the screen covers, the one in the first uncovered
    /// frame and the one a little later. The last two must be the same, or the player would see the
    /// picture jump.
    /// </summary>
    [Fact]
    public void The_camera_behind_the_menu_has_the_first_picture_after_the_loading_screen()
    {
        using var desk = new MenuDesk();
        var (loading, picture) = (desk.Get<ILoadingUIController>(), desk.World.Picture);
        desk.Do(loading.OpenLoading);
        desk.Do(() => desk.Get<IShopPreviewManager>().SetActive(true));
        var covering = picture.MainEye;
        desk.Do(loading.CloseLoading);
        while (picture.IsCovered) desk.World.Frame(1 / 60.0);
        var first = picture.MainEye;
        desk.Wait(0.1);
        Assert.Same(first, picture.MainEye);
        Assert.NotSame(first, covering);
    }

    [Fact]
    public async Task The_loading_screen_says_that_the_city_is_being_built()
    {
        using var desk = new MenuDesk();
        var folder = Directory.CreateTempSubdirectory("halyard-cities-");
        var finish = new TaskCompletionSource<CityContent>();
        byte[] plan = File.ReadAllBytes(desk.World.Content.PathOf(CityStore.PlanFile));
        // The store gets an empty folder, so it has to build, and its builder blocks on a task
        // that the test controls. This holds IsBuilding at true for as long as the test needs.
        var building = Task.Run(() => new CityStore(folder.FullName, _ => finish.Task.GetAwaiter().GetResult()).Load(plan), TestContext.Current.CancellationToken);
        try
        {
            // The build starts on another thread, so the mode may be asked for only after the flag
            // is up.
            Assert.True(SpinWait.SpinUntil(() => CityStore.IsBuilding, TimeSpan.FromMinutes(1)));
            desk.Do(() => desk.Get<IGameModeManager>().RunGameMode(GameModeType.GlobalGame));
            Assert.StartsWith("The city is being built.", ((LoadingView)desk.Get<ILoadingView>()).Object.FindNamed("Hint")!.Get<Label>().Text);
        }
        finally
        {
            // Else the loading screens of all later tests would say so, too.
            finish.SetException(new OperationCanceledException());
            // The build must have ended before its folder is deleted, and its cancellation is
            // expected here.
            await Assert.ThrowsAnyAsync<OperationCanceledException>(() => building);
            folder.Delete(recursive: true);
        }
    }

    [Fact]
    public void Ten_journeys_from_the_menu_to_the_city_and_back_leave_nothing_behind()
    {
        using var desk = new MenuDesk();
        var visited = new List<WeakReference<Component>>();
        // Holds the components of each loaded scene by weak references, so that the test itself
        // does not keep them in memory.
        desk.World.Scenes.Loaded += (scene, _) =>
        {
            var parts = new List<Component>();
            scene.Collect(parts, withInactive: true);
            visited.AddRange(parts.Select(part => new WeakReference<Component>(part)));
        };
        List<string> counts = [];
        for (int journey = 0; journey < 10; journey++)
        {
            foreach (string mode in (string[])[GameModeType.GlobalGame, GameModeType.None])
            {
                desk.Do(() => desk.Get<IGameModeManager>().RunGameMode(mode));
                desk.Wait(Load);
            }
            counts.Add($"{desk.World.Report.Take()["counts"]!["objects"]} objects, {desk.World.Interface.Canvases.Count} canvases");
        }
        // The counts are taken in the menu after each return, the first included, so things made
        // once on the first journey do not matter but any growth from one journey to the next
        // does.
        Assert.Single(counts.Distinct());
        GC.Collect();
        // Guards the next check, which would also pass if nothing had been collected.
        Assert.InRange(visited.Count, 500, int.MaxValue);
        // Finds components that are no longer alive but still reachable after the collection,
        // which means that something holds on to them. Those of the present menu are alive and are
        // left out.
        Assert.Empty(visited.Select(part => part.TryGetTarget(out var kept) && !kept.IsAlive ? kept : null).OfType<Component>());
    }

    /// <summary>
    /// Both modes run on Mission0, so the scene's name alone cannot tell them apart. Going there
    /// and back again shows that neither mode inherits the place of the other.
    /// </summary>
    [Fact]
    public void Two_modes_that_share_a_mission_scene_each_get_their_own_place()
    {
        using var desk = new MenuDesk();
        desk.World.Scenes.Register(new("ExternalLocation0", _ => { }));
        foreach (string mode in (string[])[GameModeType.GlobalGame, GameModeType.AssaultMission, GameModeType.GlobalGame])
        {
            desk.Do(() => desk.Get<IGameModeManager>().RunGameMode(mode));
            desk.Wait(Load);
            AssertPlays(desk, mode, mode == GameModeType.GlobalGame ? "MainLocation" : "ExternalLocation0");
        }
    }

    /// <summary>
    /// Fails either in the preparation or, after an object has been made, in the building of the
    /// scene. Both must end with the menu as the single scene, so nothing of the half-built place
    /// may remain.
    /// </summary>
    [Theory]
    [InlineData(GameModeType.AssaultMission, false)]
    [InlineData(GameModeType.AssaultMission, true)]
    [InlineData(GameModeType.Casino, false)]
    public void A_load_that_fails_leads_to_the_menu_and_the_next_one_works(string mode, bool failsEarly)
    {
        using var desk = new MenuDesk();
        // Of one mode the place fails, of the other the mission itself.
        foreach (string name in (string[])["ExternalLocation0", "CasinoMission"])
            desk.World.Scenes.Register(new(name, scene =>
            {
                scene.AddObject("Half a place");
                throw new InvalidOperationException("There is no more.");
            }) { Prepare = _ => failsEarly ? Task.FromException(new IOException("The disk is gone.")) : Task.CompletedTask });
        desk.Do(() => desk.Get<IGameModeManager>().RunGameMode(mode));
        // Allows twice the usual time, because the menu has to be loaded after the failed load.
        desk.Wait(2 * Load);
        Assert.Equal((GameModeType.None, "Menu"), (desk.Get<IGameModeManager>().CurrentGameMode(), Assert.Single(desk.World.Scenes.All).Name));
        Assert.True(desk.Get<IMessageView>().IsActive() && desk.Get<IMainUIView>().IsActive());
        desk.ForgiveErrors();

        // The message is still open, so Enter comes before the click on the menu below it.
        desk.Press(Button.Enter);
        desk.Click("Continue");
        desk.Wait(Load);
        AssertPlays(desk, GameModeType.GlobalGame, "MainLocation");
    }

    [Fact]
    public void A_lost_gamepad_pauses_play_until_the_next_device_goes_on_and_changes_nothing_in_a_menu()
    {
        using var desk = new MenuDesk();
        // In the menu the loss must change nothing: the Enter that follows still starts the game.
        desk.World.Input.HasLostGamepad = true;
        desk.Wait(0.1);
        desk.Press(Button.Enter);
        desk.Wait(Load);
        // The keyboard has its turn first, then a gamepad: whichever device presses next must be
        // able to resume.
        foreach (var next in (Button[])[Button.Enter, Button.PadA])
        {
            Assert.Equal((GameModeType.GlobalGame, 1f), (desk.Get<IGameModeManager>().CurrentGameMode(), desk.World.Clock.Scale));
            desk.World.Input.HasLostGamepad = true;
            desk.Wait(0.5);
            Assert.Equal((0f, true), (desk.World.Clock.Scale, desk.Get<IMainUIView>().IsActive()));
            desk.Press(next);
            desk.Wait(0.5);
        }
    }

    [Fact]
    public void A_place_that_never_begins_leads_to_the_menu_too()
    {
        using var desk = new MenuDesk();
        desk.Do(() => desk.Get<IGameModeManager>().RunGameMode(GameModeType.GlobalGame));
        desk.Wait(Load);
        // As if whoever should uncover the place had failed.
        desk.Do(desk.Get<ILoadingUIController>().OpenLoading);
        // Still playing after 15 seconds, back in the menu after 25: the limit lies between, so a
        // slow load is not given up too soon.
        desk.Wait(15);
        Assert.Equal(GameModeType.GlobalGame, desk.Get<IGameModeManager>().CurrentGameMode());
        desk.Wait(10);
        Assert.Equal((GameModeType.None, false, true),
            (desk.Get<IGameModeManager>().CurrentGameMode(), desk.Get<ILoadingUIController>().IsOpened, desk.Get<IMessageView>().IsActive()));
        desk.ForgiveErrors();
    }

    /// <summary>While the screen takes over, while the mission comes, and while its place does.</summary>
    [Theory]
    [InlineData(0, GameModeType.AssaultMission)]
    [InlineData(1, GameModeType.AssaultMission)]
    [InlineData(60, GameModeType.AssaultMission)]
    [InlineData(90, GameModeType.AssaultMission)]
    [InlineData(91, GameModeType.AssaultMission)]
    [InlineData(92, GameModeType.AssaultMission)]
    [InlineData(93, GameModeType.AssaultMission)]
    [InlineData(60, GameModeType.None)]
    [InlineData(92, GameModeType.None)]
    public void The_last_of_two_loads_counts(int framesBetween, string last)
    {
        using var desk = new MenuDesk();
        desk.World.Scenes.Register(new("ExternalLocation0", _ => { }));
        desk.World.Scenes.WaitsForPreparation = false;
        // The requests are made directly within the world, and frames are run by hand, so exactly
        // framesBetween frames lie between the two. With 0 the second request comes before the
        // first has had a frame; 90 frames are 1.5 seconds.
        using (desk.World.Enter()) desk.Get<IGameModeManager>().RunGameMode(GameModeType.GlobalGame);
        for (int i = 0; i < framesBetween; i++) desk.World.Frame(1 / 60.0);
        using (desk.World.Enter()) desk.Get<IGameModeManager>().RunGameMode(last);
        desk.Wait(Load);
        // Ending in the menu is not enough: Continue must still lead into the city, which shows
        // that the abandoned load blocks nothing.
        if (last == GameModeType.None)
        {
            desk.Click("Continue");
            desk.Wait(Load);
        }
        AssertPlays(desk, last == GameModeType.None ? GameModeType.GlobalGame : last, last == GameModeType.None ? "MainLocation" : "ExternalLocation0");
    }

    [Fact]
    public void Impatient_fingers_do_no_harm()
    {
        using var desk = new MenuDesk();
        desk.Click("Continue");
        // Every third press is Enter and the others are Escape, starting while the load is still
        // under way.
        for (int i = 0; i < 80; i++) desk.Press(i % 3 == 0 ? Button.Enter : Button.Escape);
        desk.Wait(Load);
        // The presses may have left the menu open or closed, and AssertPlays needs it closed and
        // the clock running.
        if (desk.Get<IMainUIView>().IsActive()) desk.Press(Button.Escape);
        AssertPlays(desk, GameModeType.GlobalGame, "MainLocation");
    }

    /// <summary>
    /// Expects a finished load and a closed menu. The scenes must be exactly the mission and its
    /// location, in this order, with the location active. It leaves the menu closed again, so a
    /// caller can go straight on to another mode.
    /// </summary>
    private static void AssertPlays(MenuDesk desk, string mode, string location)
    {
        Assert.Equal(["Mission0", location], desk.World.Scenes.All.Select(scene => scene.Name));
        Assert.Equal((mode, location), (desk.Get<IGameModeManager>().CurrentGameMode(), desk.Get<ILoadSceneManager>().GetCurrentLocationName()));
        Assert.Equal((location, 1f), (desk.World.Scenes.Active.Name, desk.World.Clock.Scale));
        // The way to the menu is open.
        desk.Press(Button.Escape);
        Assert.Equal((true, 0f), (desk.Get<IMainUIView>().IsActive(), desk.World.Clock.Scale));
        desk.Press(Button.Escape);
        Assert.Equal(1, desk.World.Clock.Scale);
    }
}
