using Halyard.Engine.Content;
using Halyard.Engine.Logging;
using Halyard.Engine.Models;

namespace Halyard.Engine.Particles;

/// <summary>Loads the effects in content/effects on first use and caches them.</summary>
public sealed class EffectLibrary(ContentFolder content, Log log)
{
    /// <summary>The textures of all worlds, by their <see cref="ImageUse"/>.</summary>
    private static readonly SharedContent<Image>[] Known = [.. Enum.GetValues<ImageUse>().Select(_ => new SharedContent<Image>())];

    private readonly Dictionary<string, EffectPlan> plans = [];
    private readonly Dictionary<string, Image?> images = [];
    private readonly List<Image> pictures = [];

    /// <summary>All textures in the order in which they were read, for a renderer that uploads them before an effect bursts into view.</summary>
    public IReadOnlyList<Image> Pictures => pictures;

    /// <summary>The effect of that name. Faults are logged, and what could be read is shown.</summary>
    public EffectPlan Get(string name)
    {
        if (plans.TryGetValue(name, out var plan)) return plan;
        string file = $"effects/{name}.json";
        var faults = new Faults("content/" + file);
        var data = DataValue.Read(content.PathOf(file), faults);
        plan = faults.All.Any() ? new([]) : EffectPlan.Read(data, FindImage);
        foreach (string fault in faults.All) log.Error(fault);
        plans.Add(name, plan);
        return plan;
    }

    /// <summary>A texture of the effects for other uses. A missing one is logged.</summary>
    public Image? GetPicture(string name) => images.TryGetValue(name, out var image) ? image : FindImage(name, ImageUse.Colour, fault => log.Error(fault));

    private Image? FindImage(DataValue data, ImageUse use) => FindImage(data.Text(), use, data.Fault);

    private Image? FindImage(string name, ImageUse use, Action<string> tellFault)
    {
        if (images.TryGetValue(name, out var image)) return image;
        try
        {
            string path = content.PathOf($"effects/pictures/{name}.png");
            image = Known[(int)use].Get([path], () =>
            {
                byte[] file = File.ReadAllBytes(path);
                var (width, height) = PngReader.Check(file);
                return (new() { Name = name, Width = width, Height = height, File = file, Use = use }, true);
            });
            pictures.Add(image);
        }
        catch (Exception error) when (error is IOException or InvalidDataException)
        {
            tellFault(error.Message);
        }
        images.Add(name, image);
        return image;
    }
}
