using System.Numerics;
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
/// Sets the reverberation of the place that the player is in, and muffles the world under water. It feels for roof and walls, so any tunnel, hall or
/// bridge answers by itself.
/// </summary>
[Singleton]
public sealed class EchoManager : Component, IBean
{
    /// <summary>Height above his feet from which he feels for walls.</summary>
    private const float EarHeight = 1.5f;

    /// <summary>Metres up to which a roof and a wall count.</summary>
    private const float HighestRoof = 30, FarthestWall = 60;

    /// <summary>Gain of the reverberation under a closed roof, and its seconds: at least, and for each metre to the walls.</summary>
    private const float IndoorReverb = 0.4f, LeastSeconds = 0.4f, SecondsPerMetre = 0.075f;

    /// <summary>Share of the way to the new surroundings that is heard within these seconds.</summary>
    private const float RoomSeconds = 0.4f, WaterSeconds = 0.06f;

    private static readonly Acoustics Water = new(0.12f, 1.1f, 0.6f, new(1, 0.012f));

    /// <summary>Where a roof is looked for: above, and aslant to all sides. A narrow bridge covers only some of them.</summary>
    private static readonly Vector3[] Upwards =
        [Vector3.UnitY, new(0.7f, 0.7f, 0), new(-0.7f, 0.7f, 0), new(0, 0.7f, 0.7f), new(0, 0.7f, -0.7f)];

    private static readonly Vector3[] Sideways = [Vector3.UnitX, -Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ];

    private readonly SlowUpdateProc look;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    private Acoustics room = Acoustics.Open;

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
        float roof = covered / (float)Upwards.Length, metres = 0;
        if (roof <= 0.4f)
        {
            room = Acoustics.Open;
            return;
        }
        foreach (var way in Sideways) metres += World.Physics.Ray(ear, way, FarthestWall, walls) is { Found: true } hit ? hit.Distance : FarthestWall;
        room = new(IndoorReverb * roof * roof, LeastSeconds + SecondsPerMetre * metres / Sideways.Length, 1, Tone.Open);
    }
}
