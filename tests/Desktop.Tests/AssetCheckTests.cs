using Halyard.Engine.Content;

namespace Halyard.Desktop.Tests;

public sealed class AssetCheckTests : IDisposable
{
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("halyard-content-");

    public void Dispose() => folder.Delete(recursive: true);

    [Fact]
    public void Every_file_that_is_cut_off_missing_or_never_heard_is_named_and_no_whole_one()
    {
        string[] cut =
        [
            "city/city.json", "models/people/hero.glb", "models/people/clips.glb", "models/people/clips_shop.glb", "interface/Signal.ttf",
            "sounds/attack/rifle/normal/single_1.ogg", "models/palette.png",
        ];
        string[] whole =
        [
            "sounds/mixing.json", "sounds/sounds.json", "interface/icons.txt", "sounds/attack/rifle/normal/single_2.ogg", "models/people/clips.json",
            "models/people/clips_shop.json", "models/people/clips_cell.json", "models/people/mafia1.glb",
        ];
        foreach (string name in (string[])[.. cut, .. whole])
        {
            byte[] file = File.ReadAllBytes(ContentFolder.Find().PathOf(name));
            string path = Path.Combine(folder.FullName, name);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllBytes(path, cut.Contains(name) ? file[..(file.Length * 2 / 3)] : file);
        }

        const string unused = "sounds/attack/rifle/normal/single_99.ogg";
        File.Copy(Path.Combine(folder.FullName, "sounds/attack/rifle/normal/single_2.ogg"), Path.Combine(folder.FullName, unused));

        string faults = string.Join('\n', AssetCheck.Run(new(folder.FullName)));

        string[] missing = ["sounds/attack/rifle/normal/single_3.ogg", "models/people/clips_cell.glb"];
        Assert.All([.. cut[..^1], "\"palette", .. missing, unused], name => Assert.Contains(name, faults));
        Assert.All(whole[..^1], name => Assert.DoesNotContain(name, faults));
    }
}
