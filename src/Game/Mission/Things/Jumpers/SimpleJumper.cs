/*
 * Builds a pad and reports what touches it; the throw itself is left to the manager. AddTo makes
 * the pad inactive, then Init must supply the managers before ToggleJumper first shows it, or its
 * effect would not start. The active flag of the scene object is the only record of whether the
 * pad is on.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Global.Effects;

namespace Halyard.Game.Mission.Things.Jumpers;

/// <summary>A jump pad. It is hidden until its manager enables it.</summary>
public sealed class SimpleJumper : Component
{
    public const string Model = "city/jump_pad";

    /// <summary>
    /// The same instance goes to PlayEffect and StopEffect, so it must not be replaced while the
    /// effect runs.
    /// </summary>
    private readonly ParentedVFXParameters liveEffect = new();
    private IJumperManager? jumperManagerLink;
    private IVFXManager? vfxManagerLink;

    /// <summary>Speed at which it throws, in metres a second.</summary>
    public float ForceMultiplier { get; set; } = 11;

    /// <summary>Direction in which it throws, in the pad's own space.</summary>
    public Vector3 ForceDirection { get; set; } = Vector3.UnitY;

    public string JumpSound { get; set; } = "Environment/Jumper";
    public string LiveEffectType { get; set; } = "Environment/Jumper";

    public static SimpleJumper AddTo(SceneObject parent, Vector3 position, Quaternion rotation)
    {
        var pad = parent.AddChild("Jump pad");
        pad.IsActive = false;
        pad.Transform.Place(position, rotation);
        pad.Add(new ModelRenderer { Model = parent.World.Models.Get(Model) });
        pad.Add(new BoxCollider { IsTrigger = true, Centre = new(0, 0.1f, 0), Size = new(1.6f, 0.3f, 1.6f) });
        return pad.Add(new SimpleJumper());
    }

    public void Init(IJumperManager jumperManager, IVFXManager vfxManager)
    {
        (jumperManagerLink, vfxManagerLink) = (jumperManager, vfxManager);
        // Reads LiveEffectType now, so a later change of it has no effect until Init is called
        // again.
        liveEffect.Set(LiveEffectType, Transform);
    }

    /// <summary>
    /// Made unit length so that ForceMultiplier alone sets the speed: on an unturned pad (0, 3, 0)
    /// becomes (0, 1, 0), and throws at 11.
    /// </summary>
    public Vector3 GetForceDirection() => Transform.DirectionToWorld(ForceDirection).Unit();

    public void ToggleJumper(bool status)
    {
        // Repeated calls with the same status end here, and so don't restart the effect.
        if (Object.IsActive == status) return;
        if (!status) vfxManagerLink?.StopEffect(liveEffect);
        Object.IsActive = status;
        if (status) vfxManagerLink?.PlayEffect(liveEffect);
    }

    protected override void OnTriggerEnter(Collider own, Collider other)
    {
        if (!other.IsTrigger) jumperManagerLink?.JumperTriggerEnter(this, other);
    }
}
