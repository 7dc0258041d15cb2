/*
 * Asks whether an object can drop resources apart from the drop itself; without an owner the
 * answer is no.
 */
namespace Halyard.Game.Mission.Dialing;

public interface IDropResources : IDialableManager
{
    void DropResources(int id);

    bool IsCanDrop(int id);
}

internal sealed partial class DialerNullWrapper : IDropResources
{
    public void DropResources(int id) { }

    public bool IsCanDrop(int id) => false;
}
