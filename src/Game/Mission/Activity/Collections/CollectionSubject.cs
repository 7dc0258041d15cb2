using Halyard.Game.Global.Composition;

namespace Halyard.Game.Mission.Activity.Collections;

/// <summary>Hooks, strongmen and knots that lie hidden in the city, and what constables drop.</summary>
internal sealed class CollectionSubject : Subject
{
    public override void AddTo(GameSetup game) => game.Report<CollectionManager>("collected", collections => collections?.FoundPieces);

    public override void AddTo(MissionSetup mission) => mission.AddHolder("Collections").Add(new CollectionManager());
}
