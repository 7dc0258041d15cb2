using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Global.Localization;

/// <summary>Translates the text of a label or control, and updates it with the language. The original text is the key.</summary>
public sealed class LocalizedText : Component, IPostResolved, ISubBean
{
    [Inject] private ILocalizationManager localizationManager = null!;
    private Label? uiText;
    private Control? control;
    private string keyString = "";
    private bool isInitialized;

    public FontType FontType { get; init; } = FontType.Default;

    /// <summary>Keeps the font with which the label was created.</summary>
    public bool UsePresetFont { get; init; } = true;

    /// <summary>Changes the text's key.</summary>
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

    /// <summary>Injects itself where the label was created after its context had started.</summary>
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
            control?.Caption = text;
            return;
        }
        if (!UsePresetFont) uiText.Style = uiText.Style with { Face = localizationManager.GetFontByType(FontType) };
        uiText.Text = text;
    }
}
