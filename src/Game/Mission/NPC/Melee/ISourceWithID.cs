using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;

namespace Halyard.Game.Mission.NPC.Melee;

/// <summary>Marks a trigger by which melee attacks find an entity.</summary>
public interface ISourceWithID
{
    int GetID();

    Vector3 GetMainObjectPosition();

    Quaternion GetMainObjectRotation();

    Transform GetMainObjectTransform();

    SourceOwnerType GetSourceOwnerType();

    Collider? GetSourceCollider();

    /// <summary>Fits the space to the thing, if it is a box.</summary>
    void SetCollider(Vector3 size, Vector3 offset);
}
