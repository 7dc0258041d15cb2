using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.Game.Global.Shop.Preview;

/// <summary>Sets fair daylight over the shop's set, whatever the hour and the weather in the city.</summary>
public sealed class ShopSky : Component
{
    /// <summary>The hour at which the sun is as high as it is to be.</summary>
    private const float Hour = 11.3f;

    /// <summary>Direction to the sun in the set's local space: from behind the camera.</summary>
    private static readonly Vector3 SunDirection = new(0.3f, 0.9f, -0.3f);

    private (float Hour, float Haze, bool HasFog) city;

    protected override void OnCreate()
    {
        Transform.Rotation = Rotations.Yaw(SunPath.At(Hour).Yaw() - SunDirection.Yaw());
    }

    protected override void OnEnable()
    {
        var picture = World.Picture;
        city = (picture.Hour, picture.Haze, picture.HasFog);
        (picture.Hour, picture.Haze, picture.HasFog) = (Hour, 0, false);
    }

    protected override void OnDisable()
    {
        var picture = World.Picture;
        (picture.Hour, picture.Haze, picture.HasFog) = city;
    }
}
