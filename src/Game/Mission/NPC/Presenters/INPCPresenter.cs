using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Mission.NPC.Arms;
using Halyard.Game.Mission.NPC.Looks;

namespace Halyard.Game.Mission.NPC.Presenters;

/// <summary>The body of somebody who can be hit: a person, one of the crowd, a boss.</summary>
public interface IBaseNPCPresenter
{
    Transform GetTransform();
}

/// <summary>The pooled object that carries a person's model. There is a kind for each of his states.</summary>
public interface INPCPresenter : IBaseNPCPresenter, IHumanoidPresenter, IWithID
{
    /// <summary>The presenter's own object, which goes back to the pool.</summary>
    SceneObject Object { get; }

    CustomNPCModelHelper ModelHelperInstance { get; }

    /// <summary>Takes a model and moves to where that stands.</summary>
    void Setup(BindoraContext context, SceneObject model, NPCStatus status, bool hideHat = false);

    SceneObject GetModel();

    Animator GetAnimator();

    Collider GetMainCollider();

    Collider[] GetModelColliders();

    /// <summary>Where he is: his feet, or his hips while he lies.</summary>
    Vector3 GetSourcePosition();

    Quaternion GetSourceRotation();

    /// <summary>Shows a weapon in his hand, in place of the last one.</summary>
    void PlaceWeaponInHand(NPCWeaponInfo? weapon);

    void ToggleWeaponVisible(bool visible);

    /// <summary>False without a gun in his hand.</summary>
    bool GetWeaponMuzzle([NotNullWhen(true)] out Transform? muzzle);

    /// <summary>Where his shots start and from where he looks for a line of fire: within his own body, so never beyond a wall.</summary>
    Vector3 GetMuzzleProjection();

    /// <summary>Shows ice, and slows him by that share.</summary>
    void SetFrozen(float amount);

    void SetHeat(float amount);

    /// <summary>Sets the rim light along his outline: its colour and strength.</summary>
    void SetEdge(Vector4 edge);
}
