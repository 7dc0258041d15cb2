using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Common;
using Halyard.Game.Common.Pools;
using Halyard.Game.Content;
using Halyard.Game.Mission.Contacts;
using Halyard.Game.Mission.Location.Shadows;

namespace Halyard.Game.Mission.Common;

/// <summary>References to the parts of a human model, on its root.</summary>
public class ModelHelper : Component, IInitable
{
    /// <summary>The first one carries the body.</summary>
    public Collider[] Colliders { get; private set; } = [];

    public CollisionEnterRouter[] CollisionEnterRouters { get; private set; } = [];
    public Renderer[] Renderers { get; private set; } = [];

    /// <summary>The body parts that shots can tell apart, if it has any.</summary>
    public HitZones? HitZones => Object.FindUpwards<HitZones>();

    /// <summary>The right fist; a weapon hangs on it without any offset.</summary>
    public Transform WeaponPlaceholder => Animator.GetBone("Grip.R").Transform;

    /// <summary>The left fist, for a shield or a second weapon.</summary>
    public Transform SecondaryWeaponPlaceHolder => Animator.GetBone("Grip.L").Transform;

    /// <summary>Position of the camera that takes the person's portrait.</summary>
    public Transform? CameraPortraitPosition { get; set; }

    public FakeShadowSettings ShadowSettings { get; init; } = FakeShadowSettings.Below(Person.Height, ShadowPrototype.Npc);

    /// <summary>Animator of the body to which the model is lent.</summary>
    private Animator Animator => Object.FindUpwards<Animator>() ?? throw new InvalidOperationException($"{this} belongs to no body.");

    /// <summary>Adds the capsule of somebody who stands, which tells its owner of contacts.</summary>
    public static CapsuleCollider AddCapsule(SceneObject root, float height, float radius)
    {
        var upright = root.AddChild("Upright");
        upright.Layer = root.World.Layers[MissionLayers.People];
        upright.Add(new CollisionEnterRouter());
        return upright.Add(new CapsuleCollider { Centre = new(0, height / 2, 0), Height = height, Radius = radius });
    }

    public virtual void Init()
    {
        if (Renderers.Length > 0) return;
        FindParts();
        Renderers = [.. Object.AllBelow<Renderer>(withInactive: true)];
    }

    public virtual void DeInit() { }

    /// <summary>Transform of a bone; null where the model has no such bone.</summary>
    public Transform? GetBoneTransform(HumanBone bone)
        => Animator.Renderer?.Model?.FindNode(bone.NodeName()) >= 0 ? Animator.GetBone(bone).Transform : null;

    public BodyBone? GetBodyBone(HumanBone bone) => GetBoneTransform(bone) is { } place ? new(bone, place) : null;

    public void SetFreezeAmount(float value) => SetValue(LookNames.Freeze, value);

    public void SetHeatAmount(float value) => SetValue(LookNames.Heat, value);

    public void SetEdge(Vector4 edge)
    {
        foreach (var renderer in Renderers) renderer.Values.Set(LookNames.Edge, edge);
    }

    public bool TryGetPortraitCameraPosition(out Vector3 position, out Quaternion rotation)
    {
        (position, rotation) = (CameraPortraitPosition?.Position ?? Vector3.Zero, CameraPortraitPosition?.Rotation ?? Quaternion.Identity);
        return CameraPortraitPosition != null;
    }

    /// <summary>Lists the colliders and routers, again whenever some have been added.</summary>
    protected void FindParts()
    {
        Colliders = [.. Object.AllBelow<Collider>(withInactive: true)];
        CollisionEnterRouters = [.. Object.AllBelow<CollisionEnterRouter>(withInactive: true)];
    }

    private void SetValue(string name, float value)
    {
        foreach (var renderer in Renderers) renderer.Values.Set(name, value);
    }
}
