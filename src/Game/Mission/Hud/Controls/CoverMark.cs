using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Hud.Controls;

/// <summary>
/// The shield over the hero's head while he is attacked from beyond a low cover: full while he ducks behind it, hollow while he can be hit:
/// he stands up there, or one of them sees him past it.
/// </summary>
public sealed class CoverMark : Visual, IBean
{
    private const float Size = 48, Hole = 28, FadeSeconds = 0.15f;

    /// <summary>Metres from his neck to the top of his head, and the distance from there to the middle of the shield.</summary>
    private const float HeadHeight = 0.28f, OverHead = 36;

    [Inject] private IDefaultPlayerActor heroOnFoot = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICameraManager cameraManager = null!;

    private Group group = null!;

    /// <summary>The top of his head, from the lower left corner of the screen.</summary>
    private Vector2 point;

    private bool isHollow;

    public static void AddTo(SceneObject screen)
    {
        var thing = screen.AddArea("Cover").Fill().Object;
        thing.Add(new CoverMark { group = thing.Add(new Group { Opacity = 0 }) });
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        var middle = new Vector2(point.X, size.Y - point.Y - OverHead);
        paper.Icon("armour", middle, Size, Palette.Blue, Metrics.Hem);
        if (isHollow) paper.Icon("armour", middle, Hole, Palette.Ink);
    }

    protected override void OnLateFrame()
    {
        group.Opacity = Numbers.Toward(group.Opacity, heroOnFoot.IsAtCover ? 1 : 0, Clock.Delta / FadeSeconds);
        if (group.Opacity == 0) return;
        if (heroOnFoot.IsAtCover) Set(ref isHollow, !heroOnFoot.IsDucking || heroOnFoot.IsExposed);
        var head = playerManager.GetCurrentPlayerPresenter().GetAnimator().GetBone(HumanBone.Head).Transform.ShownPosition;
        var view = cameraManager.WorldToViewportPoint(head + Vector3.UnitY * HeadHeight);
        Set(ref point, Sewing.AreaOf(this).FromScreen(new Vector2(view.X, view.Y) * World.Interface.Pixels));
    }
}
