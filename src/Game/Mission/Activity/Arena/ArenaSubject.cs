/*
 * Plugs the arena into the game's report, as its current rating, and into the mission, as manager,
 * crowd and two views.
 */
using Halyard.Game.Global.Composition;

namespace Halyard.Game.Mission.Activity.Arena;

/// <summary>Scores and ranks of the arena.</summary>
internal sealed class ArenaSubject : Subject
{
    public override void AddTo(GameSetup game) => game.Report<ArenaManager>("arena", arena =>
    {
        // Stays 0 if there is no arena manager to ask.
        int rating = 0;
        arena?.GetRating(out _, out rating);
        return rating;
    });

    public override void AddTo(MissionSetup mission)
    {
        var arena = mission.AddHolder("Arena");
        arena.Add(new ArenaManager());
        arena.Add(new ArenaCrowd());
        ArenaRunResultView.AddTo(mission.Canvas);
        ArenaRankView.AddTo(mission.Canvas);
    }
}
