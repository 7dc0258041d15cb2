using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Global.Localization;

/// <summary>Lets the words on a label or control follow the language. What was written there at first is the key.</summary>
public sealed class LocalizedText : Component, IPostResolved, ISubBean
{
    [Inject] private ILocalizationManager localizationManager = null!;
    private Label? uiText;
    private Control? control;
    private string keyString = "";
    private bool isInitialized;

    public FontType FontType { get; init; } = FontType.Default;

    /// <summary>Keeps the face that the label was made with.</summary>
    public bool UsePresetFont { get; init; } = true;

    /// <summary>Gives the label other words, which follow the language like the first ones.</summary>
    public void SetKey(string key)
    {
        keyString = key;
        if (isInitialized) UpdateLabel(default);
    }

    public void PostResolved()
    {
        uiText = Object.Find<Label>();
        control = Object.Find<Control>();
        if (keyString == "") keyString = uiText?.Text ?? control?.Caption ?? "";
        isInitialized = true;
    }

    /// <summary>A label that was made after its context started has met no container.</summary>
    protected override void OnCreate()
    {
        var live = World.Companion<LiveContexts>();
        if (!isInitialized && live.Find<ILocalizationManager>() != null) live.Nearest!.InjectDependenciesTo(this).PostResolved();
    }

    protected override void OnEnable()
    {
        if (!isInitialized) return;
        UpdateLabel(default);
        localizationManager.AddListener<LanguageChangedEvent>(UpdateLabel, EventContextType.Global);
    }

    protected override void OnDisable()
    {
        if (isInitialized) localizationManager.RemoveListener<LanguageChangedEvent>(UpdateLabel, EventContextType.Global);
    }

    private void UpdateLabel(LanguageChangedEventParameters parameters)
    {
        string text = localizationManager.Translate(keyString);
        if (uiText == null)
        {
            if (control != null) control.Caption = text;
            return;
        }
        if (!UsePresetFont) uiText.Style = uiText.Style with { Face = localizationManager.GetFontByType(FontType) };
        uiText.Text = text;
    }
}
