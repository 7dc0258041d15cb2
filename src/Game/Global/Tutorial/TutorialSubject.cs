using Halyard.Game.Global.Composition;

namespace Halyard.Game.Global.Tutorial;

/// <summary>The lessons of the first minutes.</summary>
internal sealed class TutorialSubject : Subject
{
    public override void AddTo(GameSetup game) => game.Services.Add(new NoTutorial());
}
