using System.Text.Json;

namespace Halyard.City.Plan;

internal static class NumberList
{
    /// <summary>Bound of coordinates in metres: the open sea round the city.</summary>
    private const float FarthestPlace = 2 * CityPlan.HalfSide;

    /// <summary>Reads a list of numbers and returns their count.</summary>
    public static int Read(ref Utf8JsonReader reader, scoped Span<float> into, int least)
    {
        int count = 0;
        if (reader.TokenType != JsonTokenType.StartArray) throw new JsonException("Numbers in brackets were expected.");
        while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
        {
            if (count == into.Length) throw new JsonException($"There are more than {into.Length} numbers.");
            into[count++] = BoundedNumberConverter.Check(reader.GetSingle(), FarthestPlace);
        }
        if (count < least) throw new JsonException($"There are only {count} of {least} numbers.");
        return count;
    }
}
