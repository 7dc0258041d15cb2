using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Animation;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>Shows the crosshair while he aims.</summary>
public sealed class PlayerAimDisplay : Component, IBean
{
    [Inject] private IPlayerManager playerManager = null!;

    public required Visitor Crosshair { get; init; }

    protected override void OnFrame()
    {
        var animator = playerManager.GetCurrentPlayerPresenter().GetAnimator();
        bool isArmed = animator.GetFlag(PlayerAnimationsContainer.HasWeaponHash);
        if (isArmed && animator.GetFlag(HumanoidAnimationsContainer.AimAnimationParameterHash)) Crosshair.Stay();
        else Crosshair.Leave();
    }
}
