using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Timing;

/// <summary>Dates and the server's time. For game time use the <see cref="Halyard.Engine.Time.Clock"/>.</summary>
public interface ITimeManager : IBean
{
    /// <summary>Local time in whole seconds, for what is saved with the player's progress.</summary>
    DateTime GetCurrentDateTime();

    double GetCurrentUTCUnixMilliseconds();

    bool ServerTimeAvailable();

    /// <summary>
    /// The server's time, for all that must not follow a clock which the player can set. False while the server has not answered for long.
    /// </summary>
    bool GetServerTime(out DateTime dateTime);

    /// <summary>Game time in seconds.</summary>
    double GetTime();

    float GetDeltaTime();
}
