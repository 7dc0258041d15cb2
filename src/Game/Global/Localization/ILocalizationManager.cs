using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Global.Localization;

public interface ILocalizationManager : IBean, IEventController<LanguageChangedEvent, LanguageChangedEventParameters>
{
    LanguageType GetCurrentLanguageType();

    void ChangeLanguage(LanguageType newLanguage);

    /// <summary>Translates a key, or a text with keys between tildes. What is no key vanishes.</summary>
    string Translate(string text, TextRegister register = TextRegister.NoChange);

    /// <summary>Translates a key with arguments. The key's text may name further keys in braces, and "{0}" takes the first argument.</summary>
    /// <param name="args">Takes the place of the record's own arguments.</param>
    string Translate(LocalizationManager.String localString, object?[]? args = null, TextRegister register = TextRegister.NoChange);

    /// <summary>Writes a figure after its name, with the language's own colon.</summary>
    string SayNamed(string name, object figure) => Translate(new("Named figure"), [name, figure]);

    /// <summary>Name of the font for a kind of text.</summary>
    string GetFontByType(FontType fontType);

    LanguageType[] GetAvailableLanguages();

    /// <summary>False where no font on this machine has the language's letters.</summary>
    bool CanShow(LanguageType languageType);

    /// <summary>The language's name, for people who read it; in English where it can't be shown.</summary>
    string GetLanguageName(LanguageType languageType);
}
