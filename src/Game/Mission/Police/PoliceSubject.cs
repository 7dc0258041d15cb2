using Halyard.Game.Global.Composition;

namespace Halyard.Game.Mission.Police;

/// <summary>Crimes, wanted stars and guarded ground.</summary>
internal sealed class PoliceSubject : Subject
{
    public override void AddTo(GameSetup game) => game.Cheats.Add(new StarsCheat());

    public override void AddTo(MissionSetup mission)
    {
        var services = mission.AddHolder("Police");
        services.Add(new AbsentPolice());
        services.Add(new NoBattlefields());
    }
}
