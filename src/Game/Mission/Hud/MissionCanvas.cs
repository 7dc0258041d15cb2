using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Engine.Scenes;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Mission.Hud;

/// <summary>The canvas of a mission, with its HUD and dialogs.</summary>
public static class MissionCanvas
{
    /// <summary>The child that holds the subjects' panels.</summary>
    public const string Screens = "Screens";

    /// <summary>The screen that shows how the hero is, in every situation.</summary>
    public const string Common = "Common";

    /// <summary>The control panel of a hero on foot.</summary>
    public const string OnFoot = "OnFoot";

    public static SceneObject AddTo(Scene scene)
    {
        var canvas = scene.AddObject("MissionCanvas");
        canvas.Add(new Rectangle());
        canvas.Add(new Canvas());
        canvas.Add(new PanelManager());
        canvas.Add(new SafeAreaCanvas());
        var screens = canvas.AddArea(Screens).Fill().Object;
        screens.Add(new SafeAreaPanel());
        screens.AddScreen(OnFoot);
        screens.AddScreen(Common);
        BlackoutPanelView.AddTo(canvas, screens);
        YesNoView.AddTo(canvas, "Dialog", new SceneYesNoView());
        MessageView.AddTo(canvas);
        BlackScreenView.AddTo(canvas);
        canvas.Add(new SceneCanvas { WaitingPanel = TimedGifAnimator.AddPanelTo(canvas) });
        return canvas;
    }
}
