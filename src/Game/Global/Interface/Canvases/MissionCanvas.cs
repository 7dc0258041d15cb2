using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Engine.Scenes;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.StandIns;
using Halyard.Game.Mission.UI;

namespace Halyard.Game.Global.Interface.Canvases;

/// <summary>The canvas of a mission: what is seen in play, and its dialogs.</summary>
public static class MissionCanvas
{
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
        AddView(canvas, OnFoot, new NoControlsOnFoot());
        AddView(canvas, Common, new BareGameView());
        BlackoutPanelView.AddTo(canvas);
        YesNoView.AddTo(canvas, "Dialog", new SceneYesNoView());
        MessageView.AddTo(canvas);
        BlackScreenView.AddTo(canvas);
        canvas.Add(new SceneCanvas { WaitingPanel = TimedGifAnimator.AddPanelTo(canvas) });
        return canvas;
    }

    private static void AddView(SceneObject canvas, string name, BaseView view)
    {
        var area = canvas.AddArea(name).Fill();
        area.Object.IsActive = false;
        area.Object.Add(view);
    }
}
