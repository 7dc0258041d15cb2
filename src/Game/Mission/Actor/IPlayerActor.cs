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
    /// <summary>Which keys count while this mode runs: one of <see cref="KeySituations"/>. Asked in every frame.</summary>
    string KeySituation => KeySituations.Foot;

    /// <summary>The name by which abilities and scripts know this mode.</summary>
    string Mode => GetType().Name;

    /// <summary>Key of the one-time tip that names this mode's less obvious keys.</summary>
    string? Tip => null;

    /// <summary>The jump key does something for as long as it is held, so its release must be told at once.</summary>
    bool ChargesJump => false;

    void Play();

    bool IsStopped();

    /// <summary>Once a frame, unless the game is paused.</summary>
    void ProcessUpdate();

    /// <summary>Once a physics step.</summary>
    void ProcessFixedUpdate();

    void ProcessLateUpdate();

    void OnPlayerCollisionEnter(int ownerID, int otherID, in Contact collision);

    void OnPlayerTriggerEnter(Collider col, CollisionSensorType sensorType);

    void OnPlayerTriggerExit(Collider col, CollisionSensorType sensorType);

    /// <summary>False while the mode can't tell.</summary>
    bool GetPlayerPosition(out Vector3 pos);

    Quaternion GetPlayerRotation();

    /// <summary>Where others aim, seen from the hero's place.</summary>
    Vector3 GetNPCTargetOffset();

    /// <summary>Whether the hero uses the vehicle with this id.</summary>
    bool IsCarIDPlayer(int ID);

    bool IsPlayerVehicleDrive();

    bool IsCanEquip(IPlayerWeapon playerWeapon);

    bool IsCanShoot();

    /// <summary>Tells which weapon is in the hand now, if any.</summary>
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
