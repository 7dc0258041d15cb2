using Halyard.Game.Global.Composition;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.Equipment.Mods;

namespace Halyard.Game.Mission.Equipment;

/// <summary>What the hero wears, carries and improves.</summary>
internal sealed class EquipmentSubject : Subject
{
    public override void AddTo(GameSetup game)
    {
        game.Services.Add(new SlotsManager());
        game.Services.Add(new WeaponProgressionTracker());
        game.Services.Add(new WeaponModsManager());
        WeaponModsView.AddTo(game.Canvas);
    }

    public override void AddTo(MissionSetup mission)
    {
        var holder = mission.AddHolder("Equipment");
        holder.Add(new EmptyPockets());
        holder.Add(new ArchetypeManager());
    }
}
