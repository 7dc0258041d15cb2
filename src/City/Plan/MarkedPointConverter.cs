/*
 * Reads a point from a JSON list of two numbers, with an optional third as its mark.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Halyard.City.Plan;

internal sealed class MarkedPointConverter : JsonConverter<MarkedPoint>
{
    public override MarkedPoint Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        Span<float> numbers = stackalloc float[3];
        int count = NumberList.Read(ref reader, numbers, least: 2);
        // The count decides, not the value, so [10, 20, 0] has a mark of 0 and [10, 20] has none.
        return new(new(numbers[0], numbers[1]), count == 3 ? numbers[2] : null);
    }

    public override void Write(Utf8JsonWriter writer, MarkedPoint value, JsonSerializerOptions options) => throw new NotSupportedException();
}
