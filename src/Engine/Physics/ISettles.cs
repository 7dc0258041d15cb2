namespace Halyard.Engine.Physics;

/// <summary>
/// Something whose place in the solver has to follow what the game did to it. It queues itself at the first change and is settled
/// before the next query or step, so ten changes cost no more than one.
/// </summary>
internal interface ISettles
{
    void Settle();
}
