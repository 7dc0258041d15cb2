/*
 * Lets other code ask whether a challenge is currently active.
 */
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Quest;

public interface IChallengeManager : IBean
{
    bool HasActiveChallenge();
}
