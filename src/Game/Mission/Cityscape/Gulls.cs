using System.Numerics;
using Halyard.City;
using Halyard.Engine.Objects;
using Halyard.Game.Content;
using Halyard.Game.Mission.Location.Ambient;
using Halyard.Game.Mission.Location.Placed;

namespace Halyard.Game.Mission.Cityscape;

/// <summary>Gulls that sit on the quays.</summary>
internal static class Gulls
{
    /// <summary>Pieces of quay from one to the next, and the height above the sea where they feel at home.</summary>
    private const int Spacing = 12, MostHeight = 6;

    public static void Add(SceneObject root, CityContent city)
    {
        var gulls = root.AddChild("Gulls");
        var places = new List<SoundPlace>();
        foreach (var tile in city.Tiles)
        {
            var quays = tile.Ground.Quays;
            for (int i = 0; i < quays.Length; i += Spacing)
            {
                if (quays[i].HighFrom > MostHeight) continue;
                var gull = gulls.AddChild("Gull");
                gull.Transform.Position = new Vector3(quays[i].From.X, quays[i].HighFrom + 1, quays[i].From.Y);
                places.Add(gull.Add(new SoundPlace { Sound = SoundType.Gull }));
            }
        }
        root.Add(new SectorHelper<SoundPlace> { Elements = [.. places] });
    }
}
