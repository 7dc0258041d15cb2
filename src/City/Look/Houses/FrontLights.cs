using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.City.Look.Houses;

/// <summary>The light on the pavement from shop windows and from lamps beside house doors. A few light sources serve whatever is near the camera.</summary>
public sealed class FrontLights(FrontLights.Light[] lights) : Component
{
    private const int MostLamps = 64;

    /// <summary>Distances in metres from the camera at which a light starts to fade, and at which it is gone.</summary>
    private const float Full = 45, Gone = 70;

    private const float ShopHeight = 2.4f, BeforeShop = 0.35f, BeforeDoor = 0.5f, Reach = 15, ConeDegrees = 165;

    private static readonly Vector3 Warm = new(90, 58, 28), Neon = new(26, 84, 74), DoorLamp = new(84, 55, 27), ShedLamp = new(190, 132, 70);

    private readonly Lamp[] lamps = new Lamp[MostLamps];

    public readonly record struct Light(Vector3 Place, Quaternion Turn, Vector3 Colour);

    /// <summary>Finds the lights of all houses, those of shops first, which count more where there are too many.</summary>
    public static Light[] Find(CityContent city)
    {
        var fronts = Frontages.Of(city.Buildings).Where(front => front.Wall.HasDoorLamps).ToLookup(front => front.Frontage.IsShop);
        return
        [
            .. fronts[true].Select(shop => OfShop(shop.Wall, shop.Frontage)),
            .. fronts[false].Where(house => house.Frontage.Door >= 0).Select(house => OfDoor(house.Wall, house.Frontage)),
        ];
    }

    protected override void OnCreate()
    {
        for (int i = 0; i < lamps.Length; i++)
            lamps[i] = Object.AddChild("front light").Add(new Lamp { IsStreetLamp = true, Reach = Reach, ConeDegrees = ConeDegrees });
    }

    protected override void OnLateFrame()
    {
        if (World.Picture.MainEye is not { } eye) return;
        var place = eye.Transform.Position;
        int used = 0;
        for (int i = 0; i < lights.Length && used < lamps.Length; i++)
        {
            float squared = Vector3.DistanceSquared(place, lights[i].Place);
            if (squared > Gone * Gone) continue;
            lamps[used].Transform.Place(lights[i].Place, lights[i].Turn);
            lamps[used++].Colour = lights[i].Colour * Numbers.SmoothStep(1, 0, (MathF.Sqrt(squared) - Full) / (Gone - Full));
        }
        for (int i = 0; i < lamps.Length; i++) lamps[i].IsEnabled = i < used;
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
