using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Actor;

/// <summary>The active control mode, with all questions about the hero's position and state.</summary>
public interface ICurrentActorProcessor : IBean, IEventController<PlayerActorChangeEvent, PlayerActorEventParameters>
{
    /// <summary>Registers a starting control mode; each calls this first. Throws if the one before has not ended itself.</summary>
    void ProcessNewActor(IPlayerActor actor);

    bool GetPlayerPosition(out Vector3 position);

    Quaternion GetPlayerRotation();

    Vector3 GetNPCTargetOffset();

    bool IsCarIDPlayer(int ID);

    bool IsCurrentActorHasVehicle();

    bool IsCurrentActorHasVehicle([NotNullWhen(true)] out IPlayerActorWithVehicle? actor);

    bool IsPlayerCarDrive();

    bool CurrentActorCanShoot();

    bool CurrentActorCanRegenStamina();

    bool CurrentActorCanRegenBreath();

    void PlayerEnterInCollision(int ownerID, int otherID, in Contact collision);

    void PlayerTriggerEnter(Collider col, CollisionSensorType sensorType);

    void PlayerTriggerExit(Collider col, CollisionSensorType sensorType);

    bool TeleportPlayer(Vector3 pos, Quaternion rot, bool isForceTeleport);

    void PlayerStepOnJumper(Vector3 force);

    void OnRedressFinished();

    Vector3 GetPlayerVelocity();

    IPlayerActor GetCurrentActor();

    /// <summary>Key situation of the running control mode; on foot before the first one.</summary>
    string KeySituation { get; }

    /// <summary>Puts the hero on his feet, whatever he is doing.</summary>
    void ResetActorToDefault();

    /// <summary>The hero's colliders; empty while no mode runs.</summary>
    Collider[] GetPlayerColliders();
}
