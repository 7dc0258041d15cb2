using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.GameMode;

/// <summary>Switches between game modes, and sets where the hero arrives.</summary>
public interface IGameModeManager : IBean
{
    /// <summary>Starts playing if nothing is being played: the tutorial the first time, then the open city.</summary>
    void ContinueGame();

    /// <summary>Loads the scenes of a mode. <see cref="GameModeType.None"/> leads to the menu.</summary>
    void RunGameMode(string modeType);

    string CurrentGameMode();

    /// <summary>Overrides the position of the next arrival in a location.</summary>
    void PushOverrideSpawnPosition(Vector3 position, Quaternion rotation);

    void PopOverrideSpawnPosition(out Vector3 position, out Quaternion rotation);

    bool PeekOverrideSpawnPosition();
}
