using Halyard.Game.Global.Composition;
using Halyard.Game.Global.Equipment;

namespace Halyard.Game.Mission.Equipment;

/// <summary>What the hero wears, carries and improves.</summary>
internal sealed class EquipmentSubject : Subject
{
    public override void AddTo(GameSetup game) => game.Services.Add(new SmallWardrobe());

    public override void AddTo(MissionSetup mission) => mission.AddHolder("Equipment").Add(new EmptyPockets());
}
