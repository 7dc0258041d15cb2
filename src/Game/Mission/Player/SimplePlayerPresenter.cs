namespace Halyard.Game.Mission.Player;

/// <summary>The body that something else carries: a seat, a rope, a board.</summary>
public sealed class SimplePlayerPresenter : BasePlayerPresenter
{
    public override PlayerModelType UsedModelType() => PlayerModelType.Simple;
}
