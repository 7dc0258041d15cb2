/*
 * Turns the command's first word into a language and has the localization manager switch to it.
 */
using Halyard.Engine.Development;
using Halyard.Game.Common.Cheats;

namespace Halyard.Game.Global.Localization;

internal sealed class LanguageCheat() : Cheat("language", "NAME: changes the language, as to De or Ur")
{
    protected override string Do(CommandWords words)
    {
        // Numbers parse as well: "700" gives De, like "de".
        if (!Enum.TryParse(words[0], ignoreCase: true, out LanguageType language)) throw new CommandException($"\"{words[0]}\" is no language.");
        Find<ILocalizationManager>().ChangeLanguage(language);
        return "";
    }
}
