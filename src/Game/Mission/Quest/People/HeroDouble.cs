using Halyard.Engine.Maths;
using Halyard.Engine.Picture;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Quest.People;

/// <summary>Puts a figure that can act in the place of the hero, whose own body stays where it is, unseen.</summary>
internal sealed class HeroDouble(StageFigure figure, IPlayerManager playerManager)
{
    private readonly List<Renderer> hidden = [];

    public StageFigure Figure => figure;

    public bool IsShown => figure.Object.IsActive;

    public void Show()
    {
        Hide();
        var body = playerManager.GetPlayerTransform();
        body.Object.CollectBelow(hidden);
        hidden.RemoveAll(renderer => !renderer.IsEnabled);
        foreach (var renderer in hidden) renderer.IsEnabled = false;
        figure.Put(new(body.Position, Rotations.Look(body.Forward.Flat())));
        figure.ShowHero();
        figure.Life.LooksAround = false;
    }

    public void Hide()
    {
        foreach (var renderer in hidden) renderer.IsEnabled = true;
        hidden.Clear();
        figure.Object.IsActive = false;
    }
}
