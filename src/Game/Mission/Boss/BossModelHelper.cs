using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Common;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Location.Shadows;

namespace Halyard.Game.Mission.Boss;

/// <summary>The pooled body of a boss.</summary>
public sealed class BossModelHelper : ModelHelper
{
    /// <summary>The steepest angle at which he aims, in degrees, and how many of them he turns in a second.</summary>
    private const float SteepestAim = 50, AimRate = 120;

    /// <summary>Share by which he gives way to a full blow; he is heavy.</summary>
    private const float JoltShare = 0.35f;

    private BodyJolt? jolt;
    private float pitch;

    public required Animator Animator { get; init; }
    public required CapsuleCollider MainCollider { get; init; }
    public float Height => MainCollider.Height;

    /// <summary>The target of his gun. His trunk bends up or down to it, since the clips aim level; none leaves him to the clips.</summary>
    public Vector3? Aim { get; set; }

    public static Template Template(string file, float radius) => new($"Boss {file}", root =>
    {
        var model = root.World.Models.Get(file);
        var capsule = AddCapsule(root, MathF.Max(model.Bounds.Max.Y, 2 * radius), radius);
        var figure = root.AddChild("Figure").Add(new ModelRenderer { Model = model, FadesWithRoot = true, StaysFaintly = true });
        figure.Object.Layer = root.World.Layers[MissionLayers.People];
        var animator = root.Add(new Animator { Renderer = figure, Life = new() });
        // A body of parts comes together before the fight and falls apart after it.
        if (model.Ways.Length > 0) root.Add(new ShapeChange());
        if (model.FindNode("Door") is >= 0 and var door) root.Add(new CabinetDoor(animator, door));
        root.Add(new HitZones { Animator = animator });
        root.Add(new BossModelHelper
        {
            Animator = animator, MainCollider = capsule, ShadowSettings = FakeShadowSettings.Below(capsule.Height, ShadowPrototype.Npc),
        });
    });

    public override void DeInit()
    {
        base.DeInit();
        (Aim, pitch) = (null, 0);
        jolt?.Reset();
    }

    /// <summary>Lets trunk and head give way to a hit.</summary>
    /// <param name="point">Where it lands.</param>
    /// <param name="direction">Where it goes.</param>
    /// <param name="strength">1 for a full blow.</param>
    public void Jolt(Vector3 point, Vector3 direction, float strength)
        => (jolt ??= new(Animator)).Take(Transform, point, direction, strength * JoltShare);

    protected override void OnPose(int layer)
    {
        if (layer != 0) return;
        if (Animator.Skeleton is { } body) jolt?.Apply(body);
        pitch = Numbers.Toward(pitch, Aim is { } target ? PitchTo(target) : 0, AimRate * Clock.Delta);
        if (pitch == 0 || Animator.Skeleton is not { } skeleton) return;
        int spine = skeleton.Find(HumanBone.Spine);
        skeleton.SetTurn(spine, Rotations.About(Vector3.UnitX, -pitch) * skeleton.Turns[spine]);
    }

    private float PitchTo(Vector3 target)
    {
        var way = target - GetBoneTransform(HumanBone.Chest)!.Position;
        return Math.Clamp(float.RadiansToDegrees(MathF.Atan2(way.Y, way.Flat().Length())), -SteepestAim, SteepestAim);
    }
}
