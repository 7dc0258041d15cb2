using System.Text.Json;
using System.Text.Json.Serialization;
using Halyard.Engine.Content;

namespace Halyard.City.Plan;

/// <summary>Reads numbers of the plan. One that is far too large would take all memory before anybody saw it.</summary>
internal sealed class BoundedNumberConverter : JsonConverter<float>
{
    /// <param name="largest">The bound in both directions.</param>
    public static float Check(float number, float largest = DataValue.Largest)
        => Math.Abs(number) <= largest ? number : throw new JsonException($"A number here is at most {largest}, not {number}.");

    public override float Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        => reader.TokenType == JsonTokenType.Number ? Check(reader.GetSingle()) : throw new JsonException("A number was expected.");

    public override void Write(Utf8JsonWriter writer, float value, JsonSerializerOptions options) => throw new NotSupportedException();
}
