using Halyard.Game.Global.Composition;

namespace Halyard.Game.Mission.Activity.Collections;

/// <summary>Collectible pieces: those hidden in the city, and those that constables drop.</summary>
internal sealed class CollectionSubject : Subject
{
    public override void AddTo(GameSetup game)
    {
        game.Report<CollectionManager>("collected", collections => collections?.FoundPieces);
        game.Cheats.Add(new PieceCheat());
    }

    public override void AddTo(MissionSetup mission) => mission.AddHolder("Collections").Add(new CollectionManager());
}
