using Halyard.Engine.Objects;
using Halyard.Engine.Routines;

namespace Halyard.Game.Global.Services;

/// <summary>Simulated quality of the connection, for trying how the game reacts.</summary>
public enum ServiceCondition { Fine, Slow, Failing, Offline }

/// <summary>
/// What the local replacements of outside services share. A companion of the world, since consent is asked before any context exists.
/// </summary>
public sealed class LocalServices
{
    private const double UsualDelay = 0.1, SlowDelay = 8;

    /// <summary>Raised instead of starting a browser or a mail program.</summary>
    public event Action<string>? LinkOpened;

    public ServiceLevel Level { get; set; }
    public ServiceCondition Condition { get; set; }

    public bool IsTrial => Level == ServiceLevel.Trial;

    /// <summary>Whether the player may be offered adverts for a reward.</summary>
    public bool OffersAdverts => Level != ServiceLevel.Off;

    public bool IsReachable => Condition != ServiceCondition.Offline;

    /// <summary>Whether a request succeeds now.</summary>
    public bool IsWorking => Condition is ServiceCondition.Fine or ServiceCondition.Slow;

    public void OpenLink(string link) => LinkOpened?.Invoke(link);

    /// <summary>Calls back after the typical response time of a service, also in a pause.</summary>
    public void Answer(Component service, Action answer)
        => service.StartRoutine(Later(Condition == ServiceCondition.Slow ? SlowDelay : UsualDelay, answer));

    private static IEnumerator<Wait> Later(double seconds, Action call)
    {
        yield return Wait.RealSeconds(seconds);
        call();
    }
}
