/*
 * Reads a hill from a JSON list of exactly four numbers: east, north, height and radius.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Halyard.City.Plan;

internal sealed class HillConverter : JsonConverter<HillPlan>
{
    public override HillPlan Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        Span<float> numbers = stackalloc float[4];
        // The minimum equals the buffer's length, so NumberList refuses both shorter and longer
        // lists.
        NumberList.Read(ref reader, numbers, least: 4);
        return new(new(numbers[0], numbers[1]), numbers[2], numbers[3]);
    }

    public override void Write(Utf8JsonWriter writer, HillPlan value, JsonSerializerOptions options) => throw new NotSupportedException();
}
