/*
 * Writes one number into the given PictureSpace, with the first word choosing the property, and
 * answers with a line of text.
 */
using Halyard.Engine.Development;

namespace Halyard.Engine.Picture;

/// <summary>Changes the hour, the weather and the quality of the picture while the game runs.</summary>
internal sealed class PictureCommand(PictureSpace picture)
    : Command("picture", "hour 18.5 | haze 0.5 | quality 0 to 3: sets one of them")
{
    public override string Run(CommandWords words)
    {
        float value = words.Number(1);
        switch (words[0])
        {
            case "hour": picture.Hour = value; break;
            case "haze": picture.Haze = Math.Clamp(value, 0, 1); break;
            // The cast drops the fraction before clamping: 2.9 picks High, 7 picks Ultra. The
            // whole record is replaced, so effects switched singly are lost.
            case "quality": picture.Quality = PictureQuality.Levels[Math.Clamp((int)value, 0, PictureQuality.Levels.Count - 1)]; break;
            default: throw new CommandException($"\"{words[0]}\" is nothing that a picture has.");
        }
        return $"{words[0]} is {value}.";
    }
}
