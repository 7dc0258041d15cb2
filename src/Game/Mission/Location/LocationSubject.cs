/*
 * Registers the echo level as a readout of the game, and fills each mission's scene with the
 * components that serve its location. The ambient sound components share one scene object and the
 * water managers another. The box of the sector grid takes its floor from the mission's depth,
 * while its sides of 3400 and the radii 1360 and 1580 within them are the same for each mission.
 */
using Halyard.Engine.Scenes;
using Halyard.Game.Global.Composition;
using Halyard.Game.Global.Effects;
using Halyard.Game.Mission.Location.Ambient;
using Halyard.Game.Mission.Location.Districts;
using Halyard.Game.Mission.Location.Placed;
using Halyard.Game.Mission.Location.Sectors;
using Halyard.Game.Mission.Location.Shadows;
using Halyard.Game.Mission.Location.Sounds;
using Halyard.Game.Mission.Location.Water;

namespace Halyard.Game.Mission.Location;

/// <summary>Registers what a mission knows about its location.</summary>
internal sealed class LocationSubject : Subject
{
    /// <summary>
    /// Sets how far one may go. Whoever is brought back arrives off the coast, and the warning before it lasts three seconds even in an aeroplane.
    /// </summary>
    private static SectorManagerConfig Limits(float depth)
        => new(new(new(-1700, depth, -1700), new(1700, 600, 1700))) { GameZoneRadius = 1360, StartTeleportRadius = 1580 };

    /// <summary>
    /// Null stands for a missing echo manager and reads as 0.
    /// </summary>
    public override void AddTo(GameSetup game) => game.Report<EchoManager>("echo", echo => echo?.Reverb ?? 0);

    public override void AddTo(MissionSetup mission)
    {
        var scene = mission.Scene;
        // StashManager and SpatialObjectManager below have this grid injected as ISectorManager,
        // and ask it which sectors are active.
        scene.AddObject("Sectors").Add(new SectorManager { Config = Limits(mission.Depth) });
        scene.AddObject("Stash").Add(new StashManager());
        scene.AddObject("NamedThings").Add(new SpatialObjectManager());
        scene.AddObject("StaticColliders").Add(new StaticColliderManager());
        scene.AddObject("WaysUp").Add(new WaysUp());
        scene.AddObject("Districts").Add(new DistrictManager());
        scene.AddObject("Effects").Add(new VFXManager());
        scene.AddObject("SoundPlaces").Add(new SoundBehaviourManager());
        scene.AddObject("Shadows").Add(new FakeShadowManager());
        AddWater(scene);
        var ambient = scene.AddObject("Ambient");
        ambient.Add(new AmbientManager());
        ambient.Add(new SoundPlaceManager());
        ambient.Add(new EchoManager());
        ambient.Add(new TownSounds());
    }

    /// <summary>
    /// Both managers sit on one object, but the underwater effect is handed the whole scene.
    /// </summary>
    private static void AddWater(Scene scene)
    {
        var water = scene.AddObject("Water");
        water.Add(new WaterManager());
        water.Add(new WaterCameraBoundsManager());
        UnderwaterVisualEffect.AddTo(scene);
    }
}
