using Halyard.Engine.Objects;
using Halyard.Engine.Preferences;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Loading;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Preference;

namespace Halyard.Game.Global.Interface.Dialogs;

/// <summary>Tells the player that his save could not be read as it was, or that saving fails; each once in a run.</summary>
[PostResolveDependency(typeof(IPreferenceManager))]
public sealed class SaveTroubleNotice : Component, IPostResolved
{
    [Inject] private IMessageView messageView = null!;
    [Inject] private IYesNoView yesNoView = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private ILoadingUIController loadingUIController = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    private string? untoldReading;
    private bool hasToldWriting;

    public void PostResolved()
    {
        untoldReading = World.Preferences.ReadTrouble switch
        {
            ReadTrouble.DamagedValue => "SaveValueDamaged",
            ReadTrouble.Newer => "SaveNewer",
            ReadTrouble.OlderCopy => "SaveOlderCopy",
            ReadTrouble.Damaged => "SaveDamaged",
            ReadTrouble.Unreadable => "SaveUnreadable",
            _ => null,
        };
        hasToldWriting = World.Preferences.ReadTrouble == ReadTrouble.Unreadable;
    }

    /// <summary>Runs late in the frame, when whatever opens by itself is open.</summary>
    protected override void OnLateFrame()
    {
        if (untoldReading == null && (hasToldWriting || !World.Preferences.IsFailing)) return;
        if (loadingUIController.IsOpened || messageView.IsActive() || yesNoView.IsActive()) return;
        string key = untoldReading ?? "SaveFails";
        hasToldWriting |= untoldReading == null;
        untoldReading = null;
        // Nobody should have to read it under fire.
        if (canvasManager.IsSceneView) canvasManager.OpenGlobalView(GlobalView.Menu);
        messageView.OpenWithMessage(localizationManager.Translate(new LocalizationManager.String(key, [World.Preferences.Folder])));
    }
}
