using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Common;

namespace Halyard.Game.Mission.Weapon.Projectiles;

/// <summary>The red ring on the ground round the place of a blast that is about to come.</summary>
public sealed class BlastRing(LineRenderer line) : Component
{
    private const int Points = 49;

    /// <summary>Metres above and below the middle in which the ground under the ring is looked for, and those by which it lies above that.</summary>
    private const float Slope = 2.5f, Lift = 0.08f;

    private static readonly Vector4 Red = new(1, 0.1f, 0.06f, 1);

    private readonly Vector3[] places = new Vector3[Points];

    public static BlastRing AddTo(SceneObject projectile)
    {
        var child = projectile.AddChild(nameof(BlastRing));
        return child.Add(new BlastRing(child.Add(new LineRenderer { Width = 0.22f, Glow = 2.5f, Colour = Red })));
    }

    /// <param name="middle">On the ground.</param>
    /// <param name="radius">In metres.</param>
    public void Show(Vector3 middle, float radius)
    {
        for (int i = 0; i < Points; i++)
        {
            float turn = 2f * i / (Points - 1);
            var place = middle + new Vector3(float.CosPi(turn), 0, float.SinPi(turn)) * radius;
            var ground = World.Physics.Ray(place + Vector3.UnitY * Slope, -Vector3.UnitY, 2 * Slope, MissionLayers.FixedGround(World.Layers));
            places[i] = (ground.Found ? ground.Point : place) + Vector3.UnitY * Lift;
        }

        line.SetPoints(places);
    }

    public void Hide() => line.SetPoints([]);
}
