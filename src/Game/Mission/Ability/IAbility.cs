using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Ability;

/// <summary>
/// An ability of the hero. The <see cref="AbilityManager"/> creates one for each equipped record, and updates it while the running control mode
/// allows it.
/// </summary>
public interface IAbility : ISubBean
{
    /// <summary>Once, right after it was made.</summary>
    void SetParameters(BaseAbilityParameters? parameters);

    bool IsActivated();

    void Activate();

    /// <summary>It is no longer available, or has been taken off. Whatever goes on ends here.</summary>
    void Deactivate();

    /// <summary>The hero has taken on another form that has it too.</summary>
    void Reset();

    void ProcessUpdate();

    void ProcessFixedUpdate();

    void InactiveUpdate();

    void InactiveFixedUpdate();

    /// <summary>Whether a press would do something now. Its sign on the screen shows as long.</summary>
    bool IsCanUseAbility();

    /// <summary>The hero owns what it needs.</summary>
    bool EnoughStatValue();

    /// <param name="value">1 while its key is down.</param>
    void SetInput(float value);

    void OnTeleport(Vector3 position);

    void OnActorChange(IPlayerActor actor);

    void OnPresenterChange(IPlayerPresenter presenter);

    void OnStatsRecalculate();

    /// <summary>Game time from which the cooldown counts; 0 where it has none to show.</summary>
    double GetStartTime();

    void SetCooldownTimer(float value);

    /// <summary>It leaves the hands free for a weapon.</summary>
    bool IsCanShot();
}
