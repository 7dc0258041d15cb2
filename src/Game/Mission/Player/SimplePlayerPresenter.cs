namespace Halyard.Game.Mission.Player;

/// <summary>The presenter of a hero who is carried by something else: a seat, a rope, a board.</summary>
public sealed class SimplePlayerPresenter : BasePlayerPresenter
{
    public override PlayerModelType UsedModelType() => PlayerModelType.Simple;
}
