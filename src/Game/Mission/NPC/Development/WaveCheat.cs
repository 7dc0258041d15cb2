/*
 * Looks up a wave by its key, gathers standpoints on a ring around the hero and starts the
 * generator there. An unknown key or a ring without a usable point throws before the generator is
 * touched. Limit, points and data are all handed over before Activate.
 */
using System.Numerics;
using Halyard.Engine.Development;
using Halyard.Engine.Maths;
using Halyard.Game.Common;
using Halyard.Game.Common.Cheats;
using Halyard.Game.Content;
using Halyard.Game.Mission.NPC.Generators;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.NPC.Development;

/// <summary>Starts a wave on a ring around the hero.</summary>
internal sealed class WaveCheat() : Cheat("wave", "KEY [AT ONCE]: a row of waves.csv, such as Wave/Arena/1, comes from all sides")
{
    private const int Points = 6, Radius = 14;

    protected override string Do(CommandWords words)
    {
        var data = Find<IDatabaseManager>().FindInfo<SpawnData>(words[0]) ?? throw new CommandException($"There is no wave \"{words[0]}\".");
        var (generator, hero) = (Find<INpcGeneratorManager>(), Find<IPlayerManager>().GetPlayerPosition());
        var points = new List<Standpoint>();
        for (int i = 0; i < Points; i++)
        {
            // The ring is cut into steps of 60 degrees from 15 on: 15, 75, 135 and so on to 315.
            var way = Vector3.Transform(Vector3.UnitZ, Rotations.Yaw(i * 360f / Points + 15));
            // Starting 2 above the hero's position and 5 long, the ray finds ground from 2 above
            // to 3 below him.
            var ground = World.Physics.Ray(hero + way * Radius + Vector3.UnitY * 2, -Vector3.UnitY, 5, MissionLayers.Ground(World.Layers));
            if (!ground.Found) continue;
            var chest = Vector3.UnitY * 1.5f;
            if (World.Physics.IsBlocked(hero + chest, ground.Point + chest, MissionLayers.Cover(World.Layers))) continue;
            points.Add(new(ground.Point, Rotations.Look(-way)));
        }

        if (points.Count == 0) throw new CommandException("There is no room for a wave here.");
        // Without a second word the limit keeps its value; a fraction is cut off.
        generator.MaxNpcCount = (int)words.Number(1, generator.MaxNpcCount);
        generator.SetSpawnPosition(points);
        generator.SetGenerator(data);
        generator.Activate();
        return $"{generator.GetMaxNPCsInGenerator()} are coming.";
    }
}
