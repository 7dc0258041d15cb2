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
    /// <summary>Called once, right after creation.</summary>
    void SetParameters(BaseAbilityParameters? parameters);

    bool IsActivated();

    void Activate();

    /// <summary>Ends the ability, because it is no longer available or was unequipped.</summary>
    void Deactivate();

    /// <summary>Called when the hero has taken on another form that has it too.</summary>
    void Reset();

    void ProcessUpdate();

    void ProcessFixedUpdate();

    void InactiveUpdate();

    void InactiveFixedUpdate();

    /// <summary>Whether a press would do something now, which also enables its icon.</summary>
    bool IsCanUseAbility();

    /// <summary>Whether a press in vain shows so by itself, as one sees a rope fall short.</summary>
    bool ShowsMiss();

    /// <summary>Whether the hero owns what it needs.</summary>
    bool EnoughStatValue();

    /// <param name="value">1 while its key is down.</param>
    void SetInput(float value);

    void OnTeleport(Vector3 position);

    void OnActorChange(IPlayerActor actor);

    void OnPresenterChange(IPlayerPresenter presenter);

    void OnStatsRecalculate();

    /// <summary>Start time of the cooldown; 0 where there is none to show.</summary>
    double GetStartTime();

    void SetCooldownTimer(float value);

    /// <summary>Whether it leaves the hands free for a weapon.</summary>
    bool IsCanShot();

    /// <summary>Whether he draws back for a strike of it, which a blow would break off.</summary>
    bool IsStriking { get; }
}
