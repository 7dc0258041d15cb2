/*
 * Checks that dependencies in the game run only in the order the architecture document gives. The
 * orders are read from the document once, when the class is first used, and turned into ranks by
 * name. One test searches the source text of each layer for names of later layers; the other walks
 * the types of the compiled game and compares the subjects of user and used. Both gather all
 * offences into the message of one assertion.
 */
using System.Text.RegularExpressions;
using Halyard.Engine.Content;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;

namespace Halyard.Game.Tests;

/// <summary>Holds the orders in which docs/architecture.md lists the layers of the game and the subjects of a mission.</summary>
public partial class DirectionTests
{
    private const string Mission = "Halyard.Game.Mission.";

    /// <summary>
    /// Must stay above Orders, since static fields are initialised from top to bottom and Orders
    /// builds its path from this one.
    /// </summary>
    private static readonly string Folder = Path.Combine(ContentFolder.Find().Root, "..");
    private static readonly Dictionary<string, int>[] Orders =
        [.. OrderInDocument().Matches(File.ReadAllText(Path.Combine(Folder, "docs", "architecture.md"))).Select(order => RanksOf(order.Value))];

    /// <summary>
    /// The orders are told apart by position alone: the first in the document is that of the
    /// layers, the second that of the subjects.
    /// </summary>
    private static Dictionary<string, int> Layers => Orders[0];
    private static Dictionary<string, int> Subjects => Orders[1];

    [Fact]
    public void A_layer_sees_only_those_before_it()
    {
        string source = Path.Combine(Folder, "src", "Game");
        // Each layer in the document must be a folder under src/Game, or the listing throws. Names
        // of the same or a lower rank pass.
        var wrong = from layer in Layers.Keys
                    from file in Directory.EnumerateFiles(Path.Combine(source, layer), "*.cs", SearchOption.AllDirectories)
                    from Match use in LayerName().Matches(File.ReadAllText(file))
                    where Layers[use.Groups["layer"].Value] > Layers[layer]
                    select $"{Path.GetRelativePath(source, file)}: {use.Value}";

        Assert.True(!wrong.Any(), string.Join('\n', wrong));
    }

    [Fact]
    public void A_class_of_a_mission_uses_classes_of_earlier_subjects_only()
    {
        var folders = Directory.GetDirectories(Path.Combine(Folder, "src", "Game", "Mission")).Select(Path.GetFileName);
        // Folders and document must name the same subjects, so a new folder needs a place in the
        // order. Both are sorted because only the names matter here.
        Assert.Equal(folders.Order(), Subjects.Keys.Order());

        // Types outside a mission have no subject and are left out on both sides. A later subject
        // may still be used through a contract, such as an interface or a value type.
        var wrong = from type in typeof(ContentInfo).Assembly.GetTypes()
                    let subject = SubjectOf(type)
                    where subject != null
                    from used in TypeUses.Of(type)
                    let other = SubjectOf(used)
                    where other != null && Subjects[other] > Subjects[subject] && !IsContract(used)
                    select $"{type.FullName} uses {used.FullName}, but {subject} comes before {other}. Does an interface serve?";

        Assert.True(!wrong.Any(), string.Join('\n', wrong.Distinct()));
    }

    /// <summary>Whether a type only says what is given or asked for, so that any subject may use it.</summary>
    private static bool IsContract(Type type) => type.IsInterface || type.IsValueType || type.GetMethod("<Clone>$") != null
        || type.IsAssignableTo(typeof(Delegate)) || type.IsAssignableTo(typeof(ContentInfo)) || type.IsAssignableTo(typeof(BaseEvent));

    /// <summary>
    /// "Halyard.Game.Mission.Player.Vital" gives "Player". A type directly in the mission's
    /// namespace, or outside it, gives null.
    /// </summary>
    private static string? SubjectOf(Type type)
        => type.Namespace is { } name && name.StartsWith(Mission, StringComparison.Ordinal) ? name[Mission.Length..].Split('.')[0] : null;

    /// <summary>
    /// "A &lt; B, C &lt; D" gives A 0, B and C 1, D 2, so names joined by a comma may use each
    /// other. Trim also removes line breaks and indentation around a name. A name listed twice
    /// throws.
    /// </summary>
    private static Dictionary<string, int> RanksOf(string order) => order.Split('<')
        .SelectMany((names, rank) => names.Split(',').Select(name => (Name: name.Trim(), Rank: rank))).ToDictionary(entry => entry.Name, entry => entry.Rank);

    /// <summary>Indented lines of names with &lt; between them.</summary>
    [GeneratedRegex(@"(?:^ {4}[\w, <]+<[\w, <]+\n)+", RegexOptions.Multiline)]
    private static partial Regex OrderInDocument();

    /// <summary>A full namespace, or a qualified name that begins with a layer, as in <c>Mission.Player.Vital</c>.</summary>
    [GeneratedRegex(@"\bGame\.(?<layer>Content|Global|Mission|Launch)\b|(?<![\w.""])(?<layer>Global|Mission|Launch)\.[A-Z]\w+\.[A-Z]")]
    private static partial Regex LayerName();
}
