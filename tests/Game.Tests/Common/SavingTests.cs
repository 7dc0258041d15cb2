/*
 * Checks that JSONSerializer writes the type next to the value and gets an equal value back. Plain
 * values and collections go there and back through the table in Values. Place stands for classes
 * with a SavedAs name, and damaged or unknown texts have to fail in one agreed way.
 */
using System.Numerics;
using System.Text.Json;
using Halyard.Game.Common.Saving;

namespace Halyard.Game.Tests.Common;

public class SavingTests
{
    /// <summary>
    /// Has a field and a property, so that both kinds of member are seen to be saved.
    /// </summary>
    [SavedAs("Place")]
    private sealed class Place
    {
        public string Name = "";
        public Vector3 Position { get; set; }
    }

    private readonly JSONSerializer serializer = new(typeof(SavingTests).Assembly);

    public static TheoryData<object?, string> Values => new()
    {
        { null, "null" },
        { 256, """{"$content":256,"$type":"int"}""" },
        { 3.14159f, """{"$content":3.14159,"$type":"float"}""" },
        { new[] { 1, 2 }, """{"$content":[1,2],"$type":"int[]"}""" },
        { new Dictionary<string, List<int>> { ["a"] = [1] }, """{"a":[1],"$type":"map<text,list<int>>"}""" },
    };

    [Theory]
    [MemberData(nameof(Values))]
    public void Values_keep_their_type(object? value, string text)
    {
        Assert.Equal(text, serializer.Serialize(value));
        Assert.Equal(value, serializer.Deserialize(text));
    }

    [Fact]
    public void Only_known_classes_come_out_of_a_text_and_damage_is_told()
    {
        var place = (Place)serializer.Deserialize(serializer.Serialize(new Place { Name = "Pier", Position = new(1, 2, 3) }))!;
        Assert.Equal(("Pier", new Vector3(1, 2, 3)), (place.Name, place.Position));
        // The class asked for in the call wins over the type named in the text.
        Assert.Equal("Pier", serializer.Deserialize<Place>("""{"Name":"Pier","$type":"System.IO.FileInfo"}""")!.Name);
        Assert.Throws<ArgumentException>(() => serializer.Serialize(new Uri("file:///")));
        // An unknown type, a content that does not fit its type and a text that breaks off: all
        // end in a JsonException, so a caller has one kind to catch.
        foreach (string text in (string[])["""{"$type":"System.IO.FileInfo"}""", """{"$content":"five","$type":"int"}""", """{"$content":5"""])
            Assert.ThrowsAny<JsonException>(() => serializer.Deserialize(text));
    }
}
