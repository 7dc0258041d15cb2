using Halyard.Engine.Maths;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Vehicle.Actors;

namespace Halyard.Game.Mission.Quest.People;

/// <summary>Replaces the hero by an acting figure; his own body stays where it is, invisible.</summary>
internal sealed class HeroDouble(StageFigure figure, IPlayerManager playerManager, ICurrentActorProcessor currentActorProcessor)
{
    private readonly HiddenBody own = new();

    public StageFigure Figure => figure;

    public bool IsShown => figure.Object.IsActive;

    public void Show(bool inForm = true)
    {
        var body = playerManager.GetPlayerTransform();
        // A hero who is the car himself would else stand beside it.
        own.Hide(playerManager.IsPlayerTransformer() && currentActorProcessor.GetCurrentActor() is VehicleActor { Held: { } shape }
            ? shape.Transform.Object : body.Object);
        figure.Put(new(body.Position, Rotations.Look(body.Forward.Flat())));
        figure.ShowHero(inForm);
        figure.Life.LooksAround = false;
    }

    public void Hide()
    {
        own.Show();
        figure.Object.IsActive = false;
    }
}
