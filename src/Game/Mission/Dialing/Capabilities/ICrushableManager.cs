namespace Halyard.Game.Mission.Dialing;

public interface ICrushableManager : IDialableManager
{
    /// <summary>Harms a vehicle, or what is left of it, by the weight of another that grinds its way over it.</summary>
    /// <param name="speed">As of one that runs into it, in metres a second.</param>
    void Crush(int id, int heavyID, float speed);
}

internal sealed partial class DialerNullWrapper : ICrushableManager
{
    public void Crush(int id, int heavyID, float speed) { }
}
