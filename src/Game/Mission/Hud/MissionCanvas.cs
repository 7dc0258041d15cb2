using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Engine.Scenes;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Mission.Hud;

/// <summary>The canvas of a mission: what is seen in play, and its dialogs.</summary>
public static class MissionCanvas
{
    /// <summary>The child that holds the subjects' panels.</summary>
    public const string Screens = "Screens";

    /// <summary>The screen that shows how the hero is, in every situation.</summary>
    public const string Common = "Common";

    /// <summary>What fingers touch while he is on foot.</summary>
    public const string OnFoot = "OnFoot";

    public static SceneObject AddTo(Scene scene)
    {
        var canvas = scene.AddObject("MissionCanvas");
        canvas.Add(new Rectangle());
        canvas.Add(new Canvas());
        canvas.Add(new PanelManager());
        var screens = canvas.AddArea(Screens).Fill().Object;
        AddView(screens, OnFoot, new NoControlsOnFoot());
        AddView(screens, Common, new BareGameView());
        BlackoutPanelView.AddTo(canvas);
        YesNoView.AddTo(canvas, "Dialog", new SceneYesNoView());
        MessageView.AddTo(canvas);
        BlackScreenView.AddTo(canvas);
        canvas.Add(new SceneCanvas { WaitingPanel = TimedGifAnimator.AddPanelTo(canvas) });
        return canvas;
    }

    private static void AddView(SceneObject screens, string name, BaseView view)
    {
        var area = screens.AddArea(name).Fill().Object;
        area.IsActive = false;
        area.Add(view);
    }
}
