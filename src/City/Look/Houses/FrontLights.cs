using System.Numerics;
using Halyard.City.Blocks;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.City.Look.Houses;

/// <summary>
/// The light on the pavement from shop windows and from lamps beside house doors, and that on murals. A few light sources serve whatever is near the camera.
/// </summary>
public sealed class FrontLights(FrontLights.Light[] lights) : Component
{
    private const int MostLamps = 64;

    /// <summary>Distances in metres from the camera at which a light starts to fade, and at which it is gone.</summary>
    private const float Full = 45, Gone = 70;

    private const float ShopHeight = 2.4f, BeforeShop = 0.35f, BeforeDoor = 0.5f, Reach = 15, ConeDegrees = 165;

    /// <summary>
    /// Of the lamps before pictures that cover whole walls: their distance from the wall and their height, as shares of the picture's height, and their
    /// limits in metres; the least height of a picture with one; and how far the light reaches beyond its middle.
    /// </summary>
    private const float MuralAway = 0.4f, LeastAway = 4, MostAway = 9, HighestMuralLamp = 5.5f, LeastMural = 6, BeyondMural = 2.2f;

    /// <summary>Brightness of the middle of such a picture.</summary>
    private static readonly Vector3 MuralLight = new(1.7f, 1.3f, 0.9f);

    private static readonly Vector3 Warm = new(90, 58, 28), Neon = new(26, 84, 74), DoorLamp = new(84, 55, 27), ShedLamp = new(190, 132, 70);

    private readonly Lamp[] lamps = new Lamp[MostLamps];

    public readonly record struct Light(Vector3 Place, Quaternion Turn, Vector3 Colour, float Reach = Reach);

    /// <summary>Finds the lights of all houses, first the few of murals, then those of shops, which count more where there are too many.</summary>
    public static Light[] Find(CityContent city)
    {
        var fronts = Frontages.Of(city.Buildings).Where(front => front.Wall.HasDoorLamps).ToLookup(front => front.Frontage.IsShop);
        return
        [
            .. city.Buildings.Where(building => building is { HasFronts: true, IsUpperPart: false }).SelectMany(OfMurals),
            .. fronts[false].Where(house => house.Frontage.Door >= 0 && house.Wall.Style.Relief == Relief.Brickwork)
                .Select(flats => OfEntrance(flats.Wall, flats.Frontage)),
            .. fronts[true].Select(shop => OfShop(shop.Wall, shop.Frontage)),
            .. fronts[false].Where(house => house.Frontage.Door >= 0).Select(house => OfDoor(house.Wall, house.Frontage)),
        ];
    }

    protected override void OnCreate()
    {
        for (int i = 0; i < lamps.Length; i++)
            lamps[i] = Object.AddChild("front light").Add(new Lamp { IsStreetLamp = true, ConeDegrees = ConeDegrees });
    }

    protected override void OnLateFrame()
    {
        if (World.Picture.MainEye is not { } eye) return;
        var place = eye.Transform.Position;
        int used = 0;
        for (int i = 0; i < lights.Length && used < lamps.Length; i++)
        {
            // What reaches further is also seen from further away.
            float away = Vector3.Distance(place, lights[i].Place) * Reach / lights[i].Reach;
            if (away > Gone) continue;
            lamps[used].Transform.Place(lights[i].Place, lights[i].Turn);
            lamps[used].Reach = lights[i].Reach;
            lamps[used++].Colour = lights[i].Colour * Numbers.SmoothStep(1, 0, (away - Full) / (Gone - Full));
        }
        for (int i = 0; i < lamps.Length; i++) lamps[i].IsEnabled = i < used;
    }

    private static IEnumerable<Light> OfMurals(Building building)
    {
        for (int i = 0; i < building.Corners.Length; i++)
        {
            var wall = new HouseWall(building, i);
            if (!wall.BearsPicture) continue;
            float low = Math.Max(wall.HiddenUpTo, wall.PavementAt(0)), height = building.Top - low, middle = wall.Frame.Length / 2;
            if (height < LeastMural) continue;
            var place = wall.Frame.At(middle, low + Math.Min(HighestMuralLamp, height / 2), Math.Clamp(MuralAway * height, LeastAway, MostAway));
            var way = wall.Frame.At(middle, low + height / 2) - place;
            yield return new(place, Rotations.Look(way), MuralLight * way.LengthSquared(), BeyondMural * way.Length());
        }
    }

    /// <summary>The light round the entrance of a block of flats, whose wall would be a dull grey at night.</summary>
    private static Light OfEntrance(HouseWall wall, Frontage frontage)
    {
        const float high = 4.5f, away = 5, middle = 2.8f;
        float door = wall.MiddleOf(frontage.Door);
        var place = wall.Frame.At(door, frontage.Floor + high, away);
        var way = wall.Frame.At(door, frontage.Floor + middle) - place;
        return new(place, Rotations.Look(way), MuralLight * way.LengthSquared());
    }

    private static Light OfShop(HouseWall wall, Frontage frontage)
    {
        bool isNeon = wall.Style.Has(Feature.Neon) && (wall.Lot + frontage.FirstRoom / 2) % 2 == 0;
        var place = wall.Frame.At((frontage.FirstRoom + frontage.Rooms / 2f) * wall.RoomWidth, frontage.Floor + ShopHeight, BeforeShop);
        return new(place, Turn(wall), isNeon ? Neon : Warm);
    }

    private static Light OfDoor(HouseWall wall, Frontage frontage)
    {
        var lamp = wall.DoorLampOf(frontage);
        return new(wall.Frame.At(lamp.X, lamp.Y, BeforeDoor), Turn(wall), wall.Style.Has(Feature.Gates) ? ShedLamp : DoorLamp);
    }

    private static Quaternion Turn(HouseWall wall) => Rotations.Look(wall.Frame.Normal - Vector3.UnitY * 0.8f);
}
