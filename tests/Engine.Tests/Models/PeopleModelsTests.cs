/*
 * Checks the game's own people against the hero and against the list of looks that content can ask
 * for. Names finds the files, BoneNames reads the skeletons, and the library logs whatever it
 * can't read, which is why the log must stay empty.
 */
using System.Text.Json;
using Halyard.Engine.Content;
using Halyard.Engine.Logging;
using Halyard.Engine.Models;

namespace Halyard.Engine.Tests.Models;

public sealed class PeopleModelsTests
{
    /// <summary>
    /// One number for each level of detail, from near to far. A person must have just as many
    /// levels as there are numbers here.
    /// </summary>
    private static readonly int[] HeroTriangles = [8000, 3000, 1400], PersonTriangles = [6000, 2500, 1000];

    private readonly ContentFolder content = ContentFolder.Find();
    private readonly Log log = new();

    [Fact]
    public void Everybody_has_the_one_skeleton_a_human_size_and_few_enough_triangles()
    {
        var library = new ModelLibrary(content, log);
        string[] bones = BoneNames(library.Get("people/hero"));

        foreach (string name in Names())
        {
            var person = library.Get("people/" + name);
            var body = Assert.Single(person.Parts);
            // The order counts as well as the names, since BoneNames follows the order of the
            // skin's joints.
            Assert.True(bones.SequenceEqual(BoneNames(person)), $"{name} has other bones.");
            Assert.True(person.Bounds.Max.Y is > 1.5f and < 3, $"{name} is {person.Bounds.Max.Y} m tall.");
            var budget = name == "hero" ? HeroTriangles : PersonTriangles;
            Assert.Equal(budget.Length, body.Levels.Length);
            for (int level = 0; level < budget.Length; level++)
                Assert.True(body.Levels[level].Indices.Length / 3 <= budget[level], $"{name} has too many triangles on level {level}.");
        }
        Assert.Empty(log.Recent());
    }

    [Fact]
    public void Every_look_that_content_may_ask_for_exists()
    {
        var looks = JsonSerializer.Deserialize<Dictionary<string, string[]>>(File.ReadAllText(content.PathOf("models/people/people.json")))!;
        var names = Names().ToHashSet();
        Assert.All(looks.SelectMany(look => look.Value), name => Assert.Contains(name, names));
    }

    /// <summary>
    /// The file of clips lies in the same folder but is nobody's model.
    /// </summary>
    private IEnumerable<string> Names() =>
        Directory.GetFiles(content.PathOf("models/people"), "*.glb").Select(path => Path.GetFileNameWithoutExtension(path)).Where(name => name != "clips");

    private static string[] BoneNames(Model person) => [.. person.Skin!.Joints.Select(joint => person.Nodes[joint].Name)];
}
