/*
 * Reads a colour of the plan from JSON by handing its text to PaintColour.Parse, and turns that
 * method's FormatException into the JsonException that the serializer completes with the position.
 * Writing is not supported.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Halyard.City.Plan;

internal sealed class ColourConverter : JsonConverter<PaintColour>
{
    public override PaintColour Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        try
        {
            return PaintColour.Parse(reader.TokenType == JsonTokenType.String ? reader.GetString()! : "");
        }
        catch (FormatException error)
        {
            // Only this kind of error gets the line.
            throw new JsonException(error.Message);
        }
    }

    public override void Write(Utf8JsonWriter writer, PaintColour value, JsonSerializerOptions options) => throw new NotSupportedException();
}
