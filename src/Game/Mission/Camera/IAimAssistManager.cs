using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Camera;

public interface IAimAssistManager : IBean
{
    /// <summary>Handles a tap of the player on the game's picture.</summary>
    void ClickedOnScreen(Vector3 screenPoint);
}
