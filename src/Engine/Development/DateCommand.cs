/*
 * Moves the calendar by a number of hours, zero if none is given, and answers with the resulting
 * UTC time in the same text that the report shows as "date".
 */
using System.Globalization;
using Calendar = Halyard.Engine.Time.Calendar;

namespace Halyard.Engine.Development;

internal sealed class DateCommand(Calendar calendar) : Command("date", "[+HOURS]: moves the calendar on, or back with a minus; the sun is not touched")
{
    private const float MostHours = 100 * 365 * 24;

    public static string Text(Calendar calendar) => calendar.GetUtcNow().ToString("yyyy-MM-dd'T'HH:mm'Z'", CultureInfo.InvariantCulture);

    public override string Run(CommandWords words)
    {
        float hours = words.Number(0, 0);
        // The negated comparison also refuses NaN, which parses as a float but fails every
        // comparison.
        if (!(Math.Abs(hours) <= MostHours)) throw new CommandException("That is too far.");
        if (hours != 0) calendar.Skip(TimeSpan.FromHours(hours));
        return Text(calendar);
    }
}
