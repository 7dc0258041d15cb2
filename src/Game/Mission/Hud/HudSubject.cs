using Halyard.Game.Global.Composition;
using Halyard.Game.Global.Notices;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Hud.Notices;
using Halyard.Game.Mission.Hud.Offers;
using Halyard.Game.Mission.Hud.Tips;

namespace Halyard.Game.Mission.Hud;

/// <summary>The HUD. It comes after the camera, so that markers are placed for the view that is drawn.</summary>
internal sealed class HudSubject : Subject
{
    public override void AddTo(GameSetup game)
    {
        game.Services.Add(new GameNotificationsManager());
        game.Services.Add(new Notification());
        game.Cheats.Add(new HudCheat());
        game.Report<INoticeKey>("hud.offer", key => (key as NoticeKey)?.Card.Title);
        game.Report<IGameNotificationsUIController>("hud.notice", strip => strip?.Shown?.LocalName.Key?.ToString());
        game.Report<HudTips>("hud.tip", tips => tips?.Shown?.GetTipName());
        game.Report<TargetMarkManager>("hud.marks", marks => marks?.Marks.Count ?? 0);
    }

    public override void AddTo(MissionSetup mission)
    {
        mission.AddHolder("TargetMarks").Add(new TargetMarkManager());
        mission.AddHolder("Adverts").Add(new AdvertTact());
        DefaultView.AddTo(mission.Screens.FindNamed(MissionCanvas.OnFoot)!, mission.Canvas);
        CommonGameView.AddTo(mission.Screens.FindNamed(MissionCanvas.Common)!, mission.Canvas);
    }
}
