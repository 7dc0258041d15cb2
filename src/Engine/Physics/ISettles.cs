namespace Halyard.Engine.Physics;

/// <summary>
/// Something whose counterpart in the solver has to follow changes by the game. It queues itself at the first change and is updated before the next
/// query or step, so ten changes cost no more than one.
/// </summary>
internal interface ISettles
{
    void Settle();
}
