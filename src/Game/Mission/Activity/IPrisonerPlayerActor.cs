using System.Numerics;
using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Mission.Activity;

/// <summary>The control mode for serving a sentence in a cell.</summary>
public interface IPrisonerPlayerActor : IPlayerActor
{
    /// <summary>Whether he can try to escape: there are bars, and he has not tried since his arrest.</summary>
    bool CanBreakOut { get; }

    /// <param name="onJailExit">Is called when he is let go, before he is on foot again.</param>
    /// <param name="position">His spot in the cell.</param>
    /// <param name="rotation">Looks at the bars.</param>
    void Play(Action onJailExit, Vector3 position, Quaternion rotation);

    /// <summary>Returns to the cell after a failed escape, for the remaining time.</summary>
    /// <param name="escaped">He is let go instead.</param>
    void PlayAndContinueImprisonment(bool escaped);

    /// <summary>Uses up his one attempt to escape since the arrest.</summary>
    void UseAttempt();

    /// <summary>Pays the fine, or all he has, and ends the sentence.</summary>
    void PayForExit();

    void OnPrisonBreakButtonClicked();
}
