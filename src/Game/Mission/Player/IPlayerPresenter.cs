using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Navigation;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Common.Animation;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Player;

/// <summary>
/// The hero's object in the world. The model is borrowed: <see cref="Setup"/> takes one and <see cref="DeInit"/> gives it back. The kinds differ in
/// their physics.
/// </summary>
public interface IPlayerPresenter
{
    void Setup(int id, SceneObject playerModelInstance, float mass);

    void DeInit();

    PlayerModelType UsedModelType();

    void SetAnimatorController(AnimationMachine newController);

    Animator GetAnimator();

    /// <summary>Whether he has raised a ranged weapon.</summary>
    bool HasGunUp() => GetAnimator().GetFlag(PlayerAnimationsContainer.HasWeaponHash) && GetAnimator().GetFlag(HumanoidAnimationsContainer.AimAnimationParameterHash);

    /// <summary>Transform of the presenter itself; the model lies below it.</summary>
    Transform GetTransform();

    Transform GetTransformForEffects();

    Transform GetCameraTarget();

    NavigationAgent? GetNavMeshAgent();

    Body? GetRigidbody();

    Collider GetMainCollider();

    Collider[] GetAllColliders();

    PlayerModelHelper GetModelHelper();

    /// <param name="listToFill">Keeps what is in it.</param>
    /// <param name="exceptSpecificColliders">Leaves out those for swimming and for lying in the air.</param>
    void GetPlayerColliders(List<Collider> listToFill, bool exceptSpecificColliders);

    void SetIKReactable(IIKReactable newIKReactable);

    Transform? GetSubShootVFXPoint();

    Transform? GetMuzzleTransform();

    /// <summary>The muzzle as seen from straight ahead: in the plane of the body.</summary>
    Vector3 GetProjectionMuzzlePoint();

    Animator? GetWeaponAnimator();

    void GetBodyPartPosRot(HumanBone bone, out Vector3 position, out Quaternion rotation);

    /// <summary>Puts a weapon model into the hero's hand; null empties it.</summary>
    void SetWeaponModel(SceneObject? model);

    /// <param name="clothes">What he wears from now on.</param>
    /// <param name="body">Its model shows where no suit covers it.</param>
    void SetClothes(List<ClothesInfo> clothes, PlayerModelInfo body);

    void ShowWeapon(bool visible);

    void ToggleHatAccessory(bool status);

    void ToggleBackpackAccessory(bool status);

    void ToggleSkateboardAccessory(bool status);

    void ToggleCloak(bool status);

    /// <summary>Adds colliders for his cape, if he wears one, until the next reset.</summary>
    void AddCloakColliders(ClothCapsule[] colliders);

    void ResetCloakColliders();

    void ToggleActiveModel(bool status);

    /// <summary>Shows or hides the canopy; the pack stays on his back.</summary>
    void ShowParachute(bool value);

    /// <summary>The point on the skeleton that carries the accessories of a slot, if it has one.</summary>
    SceneObject? GetPlaceholder(ClothesSlot slot);
}
