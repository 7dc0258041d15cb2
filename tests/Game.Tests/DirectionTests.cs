using System.Text.RegularExpressions;
using Halyard.Engine.Content;

namespace Halyard.Game.Tests;

public partial class DirectionTests
{
    private static readonly Dictionary<string, int> Ranks = new()
    {
        ["Bindora"] = 0, ["Common"] = 0, ["Content"] = 1, ["Global"] = 2, ["Mission"] = 3, ["Launch"] = 4,
    };

    [Fact]
    public void A_layer_sees_only_those_before_it()
    {
        string source = Path.Combine(ContentFolder.Find().Root, "..", "src", "Game");
        var wrong = from layer in Ranks.Keys
                    from file in Directory.EnumerateFiles(Path.Combine(source, layer), "*.cs", SearchOption.AllDirectories)
                    from Match use in LayerName().Matches(File.ReadAllText(file))
                    where Ranks[use.Groups["layer"].Value] > Ranks[layer]
                    select $"{Path.GetRelativePath(source, file)}: {use.Value}";

        Assert.True(!wrong.Any(), string.Join('\n', wrong));
    }

    /// <summary>A full namespace, or a qualified name that begins with a layer, as in <c>Mission.Player.Vital</c>.</summary>
    [GeneratedRegex(@"\bGame\.(?<layer>Content|Global|Mission|Launch)\b|(?<![\w.""])(?<layer>Global|Mission|Launch)\.[A-Z]\w+\.[A-Z]")]
    private static partial Regex LayerName();
}
