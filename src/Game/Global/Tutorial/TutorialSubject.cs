using Halyard.Game.Global.Composition;

namespace Halyard.Game.Global.Tutorial;

/// <summary>Lessons and their overlay. The agents that they wait for are beside their controls.</summary>
internal sealed class TutorialSubject : Subject
{
    /// <summary>Sorting order, above the menus and below the loading screen.</summary>
    private const int OverlayOrder = 150;

    public override void AddTo(GameSetup game)
    {
        game.Services.Add(new TutorialManager());
        TutorialView.AddTo(game.AddCanvas("LessonCanvas", OverlayOrder));
        game.Report<ITutorialManager>("lesson.step", lessons => lessons?.CurrentElement?.UIElementKey);
        game.Report<ITutorialView>("lesson.hint", view => view?.Description);
        game.Report<ITutorialView>("lesson.offersSkip", view => view?.OffersSkip);
    }
}
