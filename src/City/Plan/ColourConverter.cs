using System.Text.Json;
using System.Text.Json.Serialization;

namespace Halyard.City.Plan;

internal sealed class ColourConverter : JsonConverter<Colour>
{
    public override Colour Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => Colour.Parse(reader.GetString() ?? "");

    public override void Write(Utf8JsonWriter writer, Colour value, JsonSerializerOptions options) => throw new NotSupportedException();
}
