using Halyard.Engine.Objects;
using Halyard.Engine.Preferences;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Loading;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Preference;

namespace Halyard.Game.Global.Interface.Dialogs;

/// <summary>
/// Tells the player that his save could not be read as it was, that saving fails, or that a part of the game has failed; each once in a run. After a
/// failure it saves his progress at once.
/// </summary>
[PostResolveDependency(typeof(IPreferenceManager))]
public sealed class TroubleNotice : Component, IPostResolved
{
    private const string WritingKey = "SaveFails", FailureKey = "GameFailed";

    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IMessageView messageView = null!;
    [Inject] private IYesNoView yesNoView = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private ILoadingUIController loadingUIController = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    private readonly HashSet<string> known = [];
    private readonly Queue<string> untold = new();

    public void PostResolved()
    {
        string? key = World.Preferences.ReadTrouble switch
        {
            ReadTrouble.DamagedValue => "SaveValueDamaged",
            ReadTrouble.Newer => "SaveNewer",
            ReadTrouble.OlderCopy => "SaveOlderCopy",
            ReadTrouble.Damaged => "SaveDamaged",
            ReadTrouble.Unreadable => "SaveUnreadable",
            _ => null,
        };
        if (key != null) Add(key);
        if (World.Preferences.ReadTrouble == ReadTrouble.Unreadable) known.Add(WritingKey);
        World.Failures.Happened += OnFailure;
    }

    protected override void OnDestroy() => World.Failures.Happened -= OnFailure;

    /// <summary>Runs late in the frame, when whatever opens by itself is open.</summary>
    protected override void OnLateFrame()
    {
        if (World.Preferences.IsFailing) Add(WritingKey);
        if (untold.Count == 0 || loadingUIController.IsOpened || messageView.IsActive() || yesNoView.IsActive()) return;
        // Nobody should have to read it under fire.
        if (canvasManager.IsSceneView) canvasManager.OpenGlobalView(GlobalView.Menu);
        messageView.OpenWithMessage(localizationManager.Translate(new LocalizationManager.String(untold.Dequeue(), [World.Preferences.Folder])));
    }

    private void OnFailure(Exception error)
    {
        if (!World.Failures.AreForgiven) return;
        preferenceManager.EmergencySave();
        Add(FailureKey);
    }

    private void Add(string key)
    {
        if (known.Add(key)) untold.Enqueue(key);
    }
}
