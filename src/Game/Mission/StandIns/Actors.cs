using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Mission.Ability;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Vehicle;

namespace Halyard.Game.Mission.StandIns;

public interface IFreeFallPlayerActor : IPlayerActor;

public interface ISwimmingPlayerActor : IPlayerActor;

public interface IFlyPlayerActor : IPlayerActor;

public interface IParachutePlayerActor : IPlayerActor
{
    /// <summary>The canopy, while there is one.</summary>
    SceneObject? GetCurrentParachute();
}

public interface ISkateboardPlayerActor : IPlayerActor;

public interface ISelfieStickPlayerActor : IPlayerActor;

public interface IGoToCarPlayerActor : IPlayerActor
{
    /// <summary>Whether a special vehicle is one of those that he walks to, as to a car.</summary>
    bool CanWalkTo(VehicleStatus status);

    void Play(int vehicleId, bool isForceTeleport);
}

/// <summary>Drives vehicles of one special kind.</summary>
public interface ISpecialVehiclePlayerActor : IPlayerActor
{
    bool CanDrive(VehicleStatus status);

    void Play(int vehicleId);
}

public interface IRopeFlyActor : IPlayerActor
{
    void Play(bool isOnGround, bool isInWater);
}

public interface IWallClimbPlayerActor : IPlayerActor
{
    void Play(WallClimbAbilityParameters parameters);
}

/// <summary>The robot on his feet.</summary>
public interface IDefaultTransformerActor : IPlayerActor;

public enum MutantState { TransformationToHuman = 0, TransformationToMutant = 1 }

public interface IMutantTransitionActor : IPlayerActor
{
    void Play(IPlayerActor previousActor, MutantState state, ArchetypeInfo archetype, Vector3 velocity, Vector3 angularVelocity);
}

/// <summary>
/// Stands for the control modes that the game does not have yet. Nobody hands the hero over to it: see <see cref="IsAbsent"/>.
/// </summary>
public sealed class AbsentActors : PlayerActor, IFreeFallPlayerActor, IFlyPlayerActor, IParachutePlayerActor, ISkateboardPlayerActor,
    ISelfieStickPlayerActor, IGoToCarPlayerActor, IRopeFlyActor, IWallClimbPlayerActor, IDefaultTransformerActor, IMutantTransitionActor
{
    public static bool IsAbsent(IPlayerActor actor) => actor is AbsentActors;

    public override void Play() => throw new NotSupportedException("The hero can't do this yet.");

    public void Play(int vehicleId, bool isForceTeleport) => Play();

    public void Play(bool isOnGround, bool isInWater) => Play();

    public void Play(WallClimbAbilityParameters parameters) => Play();

    public void Play(IPlayerActor previousActor, MutantState state, ArchetypeInfo archetype, Vector3 velocity, Vector3 angularVelocity) => Play();

    public bool CanWalkTo(VehicleStatus status) => false;

    public SceneObject? GetCurrentParachute() => null;

    public override bool TeleportPlayer(Vector3 pos, Quaternion rot, bool isForceTeleport) => false;
}
