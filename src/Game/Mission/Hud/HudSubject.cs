using Halyard.Game.Global.Composition;
using Halyard.Game.Global.Notices;
using Halyard.Game.Mission.Input.OnScreen;
using Halyard.Game.Mission.Player.Displays;

namespace Halyard.Game.Mission.Hud;

/// <summary>What is on the screen during play.</summary>
internal sealed class HudSubject : Subject
{
    public override void AddTo(GameSetup game) => game.Services.Add(new NoNotices());

    public override void AddTo(MissionSetup mission)
    {
        TouchControls.AddTo(mission.Screens.FindNamed(MissionCanvas.OnFoot)!);
        PlayerDisplays.AddTo(mission.Screens.FindNamed(MissionCanvas.Common)!);
    }
}
