using System.Numerics;
using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Mission.Activity;

/// <summary>The control mode for serving a sentence in a cell.</summary>
public interface IPrisonerPlayerActor : IPlayerActor
{
    /// <summary>There are bars, and he has not tried them yet.</summary>
    bool CanBreakOut { get; }

    /// <param name="onJailExit">Is called when he is let go, before he is on foot again.</param>
    /// <param name="position">His spot in the cell.</param>
    /// <param name="rotation">Looks at the bars.</param>
    void Play(Action onJailExit, Vector3 position, Quaternion rotation);

    /// <summary>An attempt to escape is over. Whoever failed sits out what is left, and gets no second one.</summary>
    void PlayAndContinueImprisonment(bool escaped);

    /// <summary>Buys him out with what the fine costs, or with all he has.</summary>
    void PayForExit();

    void OnPrisonBreakButtonClicked();
}
