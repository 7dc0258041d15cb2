using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Common;

namespace Halyard.Game.Mission.Boss;

/// <summary>The red line along which a boss is about to fire, and then the beam of a laser. It ends at whatever would stop the shot.</summary>
public sealed class AimLine(LineRenderer line) : Component
{
    /// <summary>Width in metres at the muzzle, where it shines also toward whoever stands at its other end, and the share of it there.</summary>
    private const float Width = 0.22f, EndWidth = 0.25f;

    private const float Glow = 2.5f;

    /// <summary>The same for a beam, which flickers by a share of its width, and the metres that it goes past its target.</summary>
    private const float BeamWidth = 0.3f, BeamGlow = 5, Flicker = 0.3f, Past = 25;

    private static readonly Vector4 Red = new(1, 0.1f, 0.06f, 1), Green = new(0.25f, 1, 0.55f, 1);

    private readonly Vector3[] ends = new Vector3[2];

    public static AimLine AddTo(SceneObject boss)
    {
        var child = boss.AddChild(nameof(AimLine));
        return child.Add(new AimLine(child.Add(new LineRenderer())));
    }

    /// <param name="muzzle">Where the shot will leave.</param>
    /// <param name="offset">The same in its local space.</param>
    /// <param name="target">Where he aims.</param>
    /// <param name="isBeam">Whether he fires a laser along it.</param>
    public void Show(Transform muzzle, Vector3 offset, Vector3 target, bool isBeam = false)
    {
        ends[0] = muzzle.ToWorld(offset);
        float width = BeamWidth * (1 + Flicker * World.RandomFor(nameof(AimLine)).Range(-1f, 1));
        (line.Width, line.EndWidth, line.Glow, line.Colour) = isBeam ? (width, 1, BeamGlow, Green) : (Width, EndWidth, Glow, Red);
        if (isBeam) target += (target - ends[0]).Unit() * Past;
        var way = target - ends[0];
        var stop = World.Physics.Ray(ends[0], way.Unit(), way.Length(), new(MissionLayers.Cover(World.Layers)));
        ends[1] = stop.Found ? stop.Point : target;
        line.SetPoints(ends);
    }

    public void Hide() => line.SetPoints([]);
}
