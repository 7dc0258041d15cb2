using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.GameMode;

/// <summary>Switches between game modes, and tells the hero where to arrive.</summary>
public interface IGameModeManager : IBean
{
    /// <summary>Begins to play if nothing is being played: the tutorial the first time, then the open city.</summary>
    void ContinueGame();

    /// <summary>Loads the scenes of a mode. <see cref="GameModeType.None"/> ends play and leads back to the menu.</summary>
    void RunGameMode(string modeType);

    string CurrentGameMode();

    /// <summary>The next arrival in a location happens here instead of at its own place.</summary>
    void PushOverrideSpawnPosition(Vector3 position, Quaternion rotation);

    void PopOverrideSpawnPosition(out Vector3 position, out Quaternion rotation);

    bool PeekOverrideSpawnPosition();
}
