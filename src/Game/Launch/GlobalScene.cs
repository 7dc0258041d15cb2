/*
 * Builds the scene that holds the global context, the shared services and the menu canvas. Build
 * first creates these objects and hands services and canvas to the context, then lays out the area
 * for screens and the banner. Each subject then adds its own part through a GameSetup, and
 * GlobalCanvas comes last, tied to the finished pieces.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Scenes;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Cheats;
using Halyard.Game.Global.Composition;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Launch;

/// <summary>The scene that lives as long as the game, with its services and the canvas of the menus.</summary>
public static class GlobalScene
{
    /// <summary>
    /// MissionServices gives this name to each scene context to find the global one, so both must
    /// agree.
    /// </summary>
    public const string Name = "Global";

    /// <summary>Sorting order of the menus, above what is drawn in play.</summary>
    private const int MenuOrder = 100;

    public static SceneBlueprint Blueprint => new(Name, Build) { IsVital = true };

    private static void Build(Scene scene)
    {
        var context = scene.AddObject("GlobalContext").Add(new GlobalContext());
        var services = scene.AddObject("Services");
        var canvas = scene.AddObject("MenuCanvas");
        canvas.Add(new Rectangle());
        var drawing = canvas.Add(new Canvas { Order = MenuOrder });
        canvas.Add(new PanelManager());
        canvas.Add(new SafeAreaCanvas());
        context.SingletonBeanPresetObjects.AddRange([services, canvas]);
        var screens = canvas.AddArea("SafeArea").Fill().Object.Add(new SafeAreaPanel()).Object.AddArea("Screens").Fill();
        // Anchored to both lower corners of the canvas itself, not of the safe area, with
        // BannerRoom as its height. It starts hidden.
        var banner = canvas.AddBackdrop("BannerPanel", BackdropKind.Veil, thickness: 1);
        (banner.AnchorMin, banner.AnchorMax, banner.Pivot, banner.Size) = (new(0, 0), new(1, 0), new(0.5f, 0), new(0, GlobalCanvas.BannerRoom));
        banner.Object.IsActive = false;
        var game = new GameSetup
        {
            Context = context,
            Services = services,
            Canvas = canvas,
            Screens = screens.Object,
            Cheats = services.Add(new CheatManager()).Cheats,
        };
        // Subjects receive the setup complete, so whatever they use from it has to exist before
        // this loop.
        foreach (var subject in Subjects.All) subject.AddTo(game);
        canvas.Add(new GlobalCanvas
        {
            CanvasComponent = drawing,
            BannerPanel = banner,
            PanelsForScale = [screens],
            WaitingPanel = TimedGifAnimator.AddPanelTo(canvas),
        });
    }
}
