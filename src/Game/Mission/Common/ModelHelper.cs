using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Common.Pools;
using Halyard.Game.Mission.Contacts;
using Halyard.Game.Mission.World.Shadows;

namespace Halyard.Game.Mission.Common;

/// <summary>Sits on the root of every human model and knows its parts.</summary>
public class ModelHelper : Component, IInitable
{
    /// <summary>The first one carries the body.</summary>
    public Collider[] Colliders { get; private set; } = [];

    public CollisionEnterRouter[] CollisionEnterRouters { get; private set; } = [];
    public Renderer[] Renderers { get; private set; } = [];

    /// <summary>From where the person's portrait is taken.</summary>
    public Transform? CameraPortraitPosition { get; set; }

    public FakeShadowSettings ShadowSettings { get; set; } = new(Vector3.Zero, new(1.1f, 1.1f, 1), MaxAlpha: 0.4f, ShadowPrototype.Player);

    public virtual void Init()
    {
        if (Renderers.Length > 0) return;
        Colliders = [.. Object.AllBelow<Collider>(withInactive: true)];
        CollisionEnterRouters = [.. Object.AllBelow<CollisionEnterRouter>(withInactive: true)];
        Renderers = [.. Object.AllBelow<Renderer>(withInactive: true)];
    }

    public virtual void DeInit() { }

    public void SetFreezeAmount(float value) => SetValue(LookNames.Freeze, value);

    public void SetHeatAmount(float value) => SetValue(LookNames.Heat, value);

    public bool TryGetPortraitCameraPosition(out Vector3 position, out Quaternion rotation)
    {
        (position, rotation) = (CameraPortraitPosition?.Position ?? Vector3.Zero, CameraPortraitPosition?.Rotation ?? Quaternion.Identity);
        return CameraPortraitPosition != null;
    }

    private void SetValue(string name, float value)
    {
        foreach (var renderer in Renderers) renderer.Values.Set(name, value);
    }
}
