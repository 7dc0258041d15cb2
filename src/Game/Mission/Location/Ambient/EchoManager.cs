using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Sound;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Timing;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Location.Water;

namespace Halyard.Game.Mission.Location.Ambient;

/// <summary>
/// Sets the reverberation of the place that the player is in, and muffles the world under water. It feels for roof and walls, so any tunnel, hall,
/// bridge, yard or dock answers by itself.
/// </summary>
[Singleton]
public sealed class EchoManager : Component, IBean
{
    /// <summary>Height above his feet from which he feels for walls.</summary>
    private const float EarHeight = 1.5f;

    /// <summary>Metres up to which a roof and a wall count, also a wall round a place without a roof.</summary>
    private const float HighestRoof = 30, FarthestWall = 60, FarthestYardWall = 45;

    /// <summary>Gain of the reverberation under a closed roof: least in a wide hall, most where the walls are this many metres away.</summary>
    private const float LeastIndoors = 0.22f, MostIndoors = 0.6f, CloseWalls = 16;

    /// <summary>Gain of the reverberation between walls on all sides, under the sky.</summary>
    private const float YardReverb = 0.6f;

    /// <summary>Seconds of the reverberation: at least, and for each metre to the walls.</summary>
    private const float LeastSeconds = 0.4f, SecondsPerMetre = 0.075f;

    /// <summary>Share of the way to the new surroundings that is heard within these seconds.</summary>
    private const float RoomSeconds = 0.4f, WaterSeconds = 0.06f;

    private static readonly Acoustics Water = new(0.06f, 1.1f, 0.6f, new(1, 0.012f));

    /// <summary>Where a roof is looked for: above, and aslant to all sides. A narrow bridge covers only some of them.</summary>
    private static readonly Vector3[] Upwards =
        [Vector3.UnitY, new(0.7f, 0.7f, 0), new(-0.7f, 0.7f, 0), new(0, 0.7f, 0.7f), new(0, 0.7f, -0.7f)];

    private static readonly Vector3[] Sideways = [Vector3.UnitX, -Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ];

    /// <summary>Where walls are looked for under the sky: a little upwards, so that kerbs and steps are none. A street leaves two of them free, a gate one.</summary>
    private static readonly Vector3[] Around = [.. Enumerable.Range(0, 8).Select(i => Vector3.Transform(new(0, 0.09f, 1), Rotations.Yaw(i * 45)))];

    private readonly SlowUpdateProc look;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    private Acoustics room = Acoustics.Open;

    /// <summary>Gain of the reverberation here.</summary>
    public float Reverb => room.Reverb;

    public EchoManager() => look = new(Look, 0.3f);

    protected override void OnFrame()
    {
        look.ProceedOnFixedUpdate();
        bool isUnderwater = waterManager.GetWaterInteractionType(cameraManager.GetGameCameraPosition()) == WaterInteractionType.Underwater;
        float share = Numbers.Approach(isUnderwater ? WaterSeconds : RoomSeconds, Clock.UnscaledDelta);
        var heard = Acoustics.Lerp(World.Sound.Acoustics, isUnderwater ? Water : room, share);
        // What nobody can hear any more would go on costing the sound card.
        World.Sound.Acoustics = heard.Reverb < 0.002f && room.Reverb == 0 && !isUnderwater ? Acoustics.Open : heard;
    }

    protected override void OnDisable() => World.Sound.Acoustics = Acoustics.Open;

    private void Look()
    {
        var ear = playerManager.GetPlayerPosition() + Vector3.UnitY * EarHeight;
        var walls = MissionLayers.FixedGround(World.Layers);
        int covered = 0;
        foreach (var way in Upwards)
            if (World.Physics.Ray(ear, way, HighestRoof, walls).Found) covered++;
        float roof = covered / (float)Upwards.Length;
        if (roof > 0.4f)
        {
            float metres = Feel(ear, Sideways, FarthestWall, walls, out _);
            room = Answer(roof * roof * Math.Clamp(MostIndoors * CloseWalls / metres, LeastIndoors, MostIndoors), metres);
        }
        else
        {
            float metres = Feel(ear, Around, FarthestYardWall, walls, out int free);
            room = free <= 1 ? Answer(YardReverb, metres) : Acoustics.Open;
        }
    }

    private static Acoustics Answer(float reverb, float metres) => new(reverb, LeastSeconds + SecondsPerMetre * metres, 1, Tone.Open);

    /// <summary>The mean distance to the walls. Where there is none, it is the farthest, and the way is free.</summary>
    private float Feel(Vector3 ear, Vector3[] ways, float farthest, LayerMask walls, out int free)
    {
        float metres = 0;
        free = 0;
        foreach (var way in ways)
        {
            var wall = World.Physics.Ray(ear, way, farthest, walls);
            metres += wall.Found ? wall.Distance : farthest;
            if (!wall.Found) free++;
        }
        return metres / ways.Length;
    }
}
