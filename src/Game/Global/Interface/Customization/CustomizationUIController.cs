/*
 * Holds the body type picked on the customization screen and decides where the player goes
 * afterwards. The view reports each pick to SetPersType, which remembers it and has the view
 * redrawn; only OnSelectButtonClick writes it to the preferences.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Options;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Preference;

namespace Halyard.Game.Global.Interface.Customization;

public sealed class CustomizationUIController : BaseUIController, ICustomizationUIController
{
    [Inject] private ICustomizationUIView view = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    private PersType persType = PersType.None;

    /// <summary>
    /// Must not be empty, as OnOpen falls back to the first entry.
    /// </summary>
    public required IReadOnlyList<BodyTypeEntry> TypeInfos { get; init; }

    /// <summary>Whether the player may choose a body.</summary>
    public bool IsNeedCustomization { get; set; }

    public override void OnOpen()
    {
        base.OnOpen();
        var chosen = preferenceManager.LoadValue(OptionsKeysContainer.PersType, PersType.None);
        // With nothing saved, the value is None; if no entry has that type, the first one is
        // shown.
        SetPersType(TypeInfos.FirstOrDefault(entry => entry.Type == chosen) ?? TypeInfos[0]);
    }

    public void SetPersType(BodyTypeEntry entry)
    {
        persType = entry.Type;
        view.UpdateView(entry);
    }

    public void OnSelectButtonClick()
    {
        preferenceManager.SaveValue(OptionsKeysContainer.PersType, persType);
        preferenceManager.EmergencySave();
        // The screen can be opened from a mission or from the menu, and leads back accordingly.
        if (loadSceneManager.IsAnyMissionSceneLoaded()) canvasManager.OpenSceneView();
        else canvasManager.OpenView(GlobalView.Menu);
    }

    public bool CustomizationNeeded() => IsNeedCustomization;

    public void OpeningInterruption() => canvasManager.OpenSceneView();
}
