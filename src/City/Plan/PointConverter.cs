using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Halyard.City.Plan;

/// <summary>Reads a point as two numbers in brackets: metres to the east and to the north.</summary>
internal sealed class PointConverter : JsonConverter<Vector2>
{
    public override Vector2 Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        Span<float> numbers = stackalloc float[2];
        NumberList.Read(ref reader, numbers, least: 2);
        return new(numbers[0], numbers[1]);
    }

    public override void Write(Utf8JsonWriter writer, Vector2 value, JsonSerializerOptions options) => throw new NotSupportedException();
}
