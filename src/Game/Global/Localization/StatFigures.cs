using System.Globalization;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Localization;

/// <summary>Writes what skills, clothes and buffs give the hero.</summary>
public static class StatFigures
{
    /// <summary>Writes the size of a gain with its unit; a switch has none.</summary>
    public static string SayGain(this ILocalizationManager texts, StatTypeInfo stat, float gain)
    {
        string figure = MathF.Abs(gain).ToString(stat.Unit == StatUnit.Share ? "0" : "0.#", CultureInfo.CurrentCulture);
        return stat.Unit switch
        {
            StatUnit.Share => texts.Translate(new("Percent"), [figure]),
            StatUnit.PerSecond or StatUnit.PerStep => texts.Translate(new("PerSecond"), [figure]),
            StatUnit.Switch => "",
            _ => figure,
        };
    }
}
