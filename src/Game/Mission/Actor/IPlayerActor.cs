using System.Numerics;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Actor;

/// <summary>
/// A control mode of the hero: on foot, knocked down, at a wheel. Exactly one runs at a time. It ends itself before it starts the next one, and every
/// start first announces itself to the <see cref="ICurrentActorProcessor"/>.
/// </summary>
public interface IPlayerActor : IBean, IPlayerHittable, IIKReactable
{
    /// <summary>The active set of key bindings: one of <see cref="KeySituations"/>. Asked in every frame.</summary>
    string KeySituation => KeySituations.Foot;

    /// <summary>Name of the mode for abilities and scripts.</summary>
    string Mode => GetType().Name;

    /// <summary>Key of a one-time tip with this mode's less obvious keys.</summary>
    string? Tip => null;

    /// <summary>Whether holding the jump key has an effect, so that its release must be reported at once.</summary>
    bool ChargesJump => false;

    void Play();

    bool IsStopped();

    /// <summary>Called once a frame, unless the game is paused.</summary>
    void ProcessUpdate();

    /// <summary>Called once a physics step.</summary>
    void ProcessFixedUpdate();

    void ProcessLateUpdate();

    void OnPlayerCollisionEnter(int ownerID, int otherID, in Contact collision);

    void OnPlayerTriggerEnter(Collider col, CollisionSensorType sensorType);

    void OnPlayerTriggerExit(Collider col, CollisionSensorType sensorType);

    /// <summary>The hero's position. False while the mode can't tell.</summary>
    bool GetPlayerPosition(out Vector3 pos);

    Quaternion GetPlayerRotation();

    /// <summary>Offset of the point where others aim, from the hero's position.</summary>
    Vector3 GetNPCTargetOffset();

    /// <summary>Whether the hero uses the vehicle with this id.</summary>
    bool IsCarIDPlayer(int ID);

    bool IsPlayerVehicleDrive();

    bool IsCanEquip(IPlayerWeapon playerWeapon);

    bool IsCanShoot();

    /// <summary>Called when the weapon in the hand has changed.</summary>
    void ApplyWeapon(IWeapon? weapon);

    bool IsCanRegenStamina();

    bool IsCanRegenBreath();

    bool TeleportPlayer(Vector3 pos, Quaternion rot, bool isForceTeleport);

    void PlayerStepOnJumper(Vector3 force);

    void OnRedressFinished();

    Vector3 GetPlayerVelocity();

    bool IsOnGround();

    void OnQuestRestart();

    Collider[] GetPlayerColliders();
}
