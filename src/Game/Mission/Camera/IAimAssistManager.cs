using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Camera;

public interface IAimAssistManager : IBean
{
    /// <summary>The player tapped on the game's picture.</summary>
    void ClickedOnScreen(Vector3 screenPoint);
}
