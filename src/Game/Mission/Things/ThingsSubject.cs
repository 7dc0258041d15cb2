/*
 * Hooks this area into the game and into a mission. The game gets the counts and the zones cheat,
 * and each mission gets the managers, as components of one holder. The counts and the cheat name a
 * manager only by its type.
 */
using Halyard.Engine.Development;
using Halyard.Game.Common.Cheats;
using Halyard.Game.Global.Composition;
using Halyard.Game.Mission.Things.Flocks;
using Halyard.Game.Mission.Things.Jumpers;
using Halyard.Game.Mission.Things.Mines;
using Halyard.Game.Mission.Things.Pickups;
using Halyard.Game.Mission.Things.Properties;
using Halyard.Game.Mission.Things.Props;
using Halyard.Game.Mission.Things.Zones;

namespace Halyard.Game.Mission.Things;

/// <summary>Props, pickups, hazard zones, jump pads, mines, flocks and properties.</summary>
internal sealed class ThingsSubject : Subject
{
    public override void AddTo(GameSetup game)
    {
        // A count is null, not 0, while there is no such manager, which keeps that apart from a
        // manager with nothing to show.
        game.Report<PDOManager>("counts.props", props => props?.ShownCount);
        game.Report<PDOManager>("counts.looseProps", props => props?.DynamicCount);
        game.Report<PickupManager>("counts.pickups", pickups => pickups?.ShownCount);
        game.Report<VoidZoneManager>("counts.zones", zones => zones?.DynamicCount);
        game.Report<FlockManager>("counts.flyingFlocks", flocks => flocks?.RunningCount);
        game.Cheats.Add(new ZonesCheat());
    }

    public override void AddTo(MissionSetup mission)
    {
        var things = mission.AddHolder("Things");
        things.Add(new PropertyManager());
        things.Add(new PickupManager());
        things.Add(new PDOManager());
        things.Add(new VoidZoneManager());
        things.Add(new JumperManager());
        things.Add(new MineManager());
        things.Add(new FlockManager());
        things.Add(new SimpleBonusManager());
        things.Add(new ThingSpawns());
    }

    private sealed class ZonesCheat() : Cheat("zones", "zones on|off")
    {
        protected override string Do(CommandWords words)
        {
            // Looked up at each use, as the cheat belongs to the game but the manager to a
            // mission. Outlines follow with the next zone pass.
            Find<VoidZoneManager>().IsDebug = IsOn(words, 0);
            return "";
        }
    }
}
