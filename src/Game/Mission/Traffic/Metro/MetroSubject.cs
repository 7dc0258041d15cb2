using Halyard.Game.Global.Composition;

namespace Halyard.Game.Mission.Traffic.Metro;

/// <summary>Fast travel on the Plumb Line.</summary>
internal sealed class MetroSubject : Subject
{
    public override void AddTo(GameSetup game)
    {
        game.Report<MetroManager>("metro", metro => metro?.IsInMetro() == true ? metro.CurrentStation?.Name : null);
        game.Cheats.Add(new MetroCheat());
    }

    public override void AddTo(MissionSetup mission) => mission.AddHolder("Metro").Add(new MetroManager());
}
