using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Common;

namespace Halyard.Game.Mission.NPC.Melee;

public abstract class BaseSource : Component, ISourceWithID
{
    private int id;
    private Transform? rootTransform;

    /// <summary>Adds the space in which blows find a thing, as a box that only queries notice.</summary>
    public static T AddTo<T>(SceneObject thing, Vector3 centre, Vector3 size) where T : BaseSource, new()
    {
        var space = thing.AddChild("Source");
        space.Layer = thing.World.Layers[MissionLayers.Sources];
        space.Add(new BoxCollider { IsTrigger = true, IsOnlyFound = true, Centre = centre, Size = size });
        return space.Add(new T());
    }

    /// <summary>Sets id and transform each time the object comes out of its pool.</summary>
    public void Init(int newId, Transform newTransform) => (id, rootTransform) = (newId, newTransform);

    public int GetID() => id;

    public Vector3 GetMainObjectPosition() => GetMainObjectTransform().Position;

    public Quaternion GetMainObjectRotation() => GetMainObjectTransform().Rotation;

    public Transform GetMainObjectTransform() => rootTransform ?? Transform;

    public abstract SourceOwnerType GetSourceOwnerType();

    public Collider? GetSourceCollider() => Object.Find<Collider>();

    public void SetCollider(Vector3 size, Vector3 offset)
    {
        if (GetSourceCollider() is BoxCollider box) (box.Size, box.Centre) = (size, offset);
    }
}
