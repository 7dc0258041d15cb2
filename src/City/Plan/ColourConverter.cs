using System.Text.Json;
using System.Text.Json.Serialization;

namespace Halyard.City.Plan;

internal sealed class ColourConverter : JsonConverter<PaintColour>
{
    public override PaintColour Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => PaintColour.Parse(reader.GetString() ?? "");

    public override void Write(Utf8JsonWriter writer, PaintColour value, JsonSerializerOptions options) => throw new NotSupportedException();
}
