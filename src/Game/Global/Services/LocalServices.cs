using Halyard.Engine.Objects;
using Halyard.Engine.Routines;

namespace Halyard.Game.Global.Services;

/// <summary>How the local layers behave, for trying what the game does about a bad connection.</summary>
public enum ServiceCondition { Fine, Slow, Failing, Offline }

/// <summary>
/// What the local layers of all outside services have in common. A companion of the world, since consent is asked before any context exists.
/// </summary>
public sealed class LocalServices
{
    private const double UsualDelay = 0.1, SlowDelay = 8;

    /// <summary>Raised in place of starting a browser or a mail program.</summary>
    public event Action<string>? LinkOpened;

    public ServiceLevel Level { get; set; }
    public ServiceCondition Condition { get; set; }

    public bool IsTrial => Level == ServiceLevel.Trial;
    public bool IsReachable => Condition != ServiceCondition.Offline;

    /// <summary>Whether a request that is made now succeeds.</summary>
    public bool IsWorking => Condition is ServiceCondition.Fine or ServiceCondition.Slow;

    public void OpenLink(string link) => LinkOpened?.Invoke(link);

    /// <summary>Calls back after the time that a service needs to answer, also in a pause.</summary>
    public void Answer(Component service, Action answer)
        => service.StartRoutine(Later(Condition == ServiceCondition.Slow ? SlowDelay : UsualDelay, answer));

    private static IEnumerator<Wait> Later(double seconds, Action call)
    {
        yield return Wait.RealSeconds(seconds);
        call();
    }
}
