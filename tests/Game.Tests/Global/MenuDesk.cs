/*
 * Builds a world with the real global scene and bare scenes for menu, mission and city, then lets
 * a test work it like a player. Get fetches a service, Do runs code inside the world, Press and
 * Click go through the input; Do, Press and Click also run frames, so their effect can be checked
 * right after. Dispose fails the test if the log holds errors that were not forgiven.
 */
using Halyard.Engine;
using Halyard.Engine.Content;
using Halyard.Engine.Input;
using Halyard.Engine.Objects;
using Halyard.Engine.Scenes;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Loading;
using Halyard.Game.Launch;
using Halyard.Game.Mission.Hud;

namespace Halyard.Game.Tests.Global;

/// <summary>The menus without a city behind them, and hands to use them.</summary>
internal sealed class MenuDesk : IDisposable
{
    /// <summary>
    /// The error count at the last ForgiveErrors, not an allowance: errors logged later still fail
    /// the test.
    /// </summary>
    private int forgiven;

    /// <param name="saveFile">For a game that is remembered.</param>
    public MenuDesk(string? saveFile = null, string firstScene = "Menu")
    {
        World = new(preferences: saveFile);
        var faults = new Faults("bindings");
        World.Input.Bindings = Bindings.Load(World.Content.PathOf("input/bindings.json"), faults);
        World.Scenes.Register(GlobalScene.Blueprint);
        World.Scenes.Register(new("Menu", scene => AddContext(scene)));
        World.Scenes.Register(new("Mission0", scene => AddContext(scene).SingletonBeanPresetObjects.Add(AddHud(MissionCanvas.AddTo(scene)))));
        World.Scenes.Register(new("MainLocation", _ => { }));
        World.Scenes.Load(firstScene, LoadMode.Alone);
        Wait(0.1);
        // The scenes here are too bare to close the loading screen themselves, so this does it
        // once a location has loaded.
        Get<ILoadSceneManager>().AddListener<LoadSceneEvent>(loaded =>
        {
            if (loaded.SceneContainer.SceneType == SceneType.Location) Get<ILoadingUIController>().CloseLoading();
        }, EventContextType.Global);
    }

    public World World { get; }

    public string Focus => World.Interface.Focus.Current?.Caption ?? "";

    /// <summary>The real HUD, for its way to the menu. There is no hero whom it could show, so none of it runs.</summary>
    private static SceneObject AddHud(SceneObject canvas)
    {
        // Noted beforehand, so that only the parts added by the next line are switched off and the
        // canvas keeps its own running. Inactive objects are included, or their parts would wake
        // when shown.
        var before = canvas.AllBelow<Component>(withInactive: true).ToList();
        CommonGameView.AddTo(canvas.FindNamed(MissionCanvas.Common)!, canvas);
        foreach (var part in canvas.AllBelow<Component>(withInactive: true).Except(before)) part.IsEnabled = false;
        return canvas;
    }

    public T Get<T>() where T : class, IBean
    {
        using var visit = World.Enter();
        return GlobalContext.Instance.GetBean<T>();
    }

    public void Do(Action action)
    {
        using (World.Enter()) action();
        Wait(0.05);
    }

    /// <summary>
    /// Each press takes two frames, one down and one up. Without the release in between, several
    /// presses would look like one long one.
    /// </summary>
    public void Press(Button button, int times = 1)
    {
        for (int i = 0; i < times; i++)
        {
            World.Input.Set(button, true);
            World.Frame(1 / 60.0);
            World.Input.Set(button, false);
            World.Frame(1 / 60.0);
        }
    }

    /// <summary>
    /// Finds the control by the caption on the screen, in the current language, not by its key. The
    /// pointer gets a frame of its own so that the control is under it before the button goes down.
    /// </summary>
    public void Click(string caption)
    {
        var control = World.Interface.Find(caption) ?? throw new ArgumentException($"There is no \"{caption}\" to click.");
        World.Input.MovePointer(World.Interface.PixelOf(control.Area));
        World.Frame(1 / 60.0);
        Press(Button.MouseLeft);
    }

    private static SceneContext AddContext(Scene scene)
        => scene.AddObject("Context").Add(new SceneContext { GlobalContextSceneName = GlobalScene.Name, IsTestContext = true });

    public void Wait(double seconds) => World.Run(seconds, 60);

    /// <summary>What the test has provoked until now does not fail it.</summary>
    public void ForgiveErrors() => forgiven = World.Log.Errors;

    public void Dispose()
    {
        int errors = World.Log.Errors - forgiven;
        // Read while the world still exists. The assertion comes last, so the world is released
        // even when the test fails.
        string log = string.Join('\n', World.Log.Recent());
        World.Dispose();
        Assert.True(errors == 0, log);
    }
}
