using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Camera.Effects;

namespace Halyard.Game.Mission.Actor.OnFoot;

/// <summary>Effects of a heavy robot or monster on the ground: dust and a camera shake where it lands, sparks where it slides.</summary>
internal sealed class HeavyFeet(Clock clock) : ISubBean
{
    /// <summary>Metres a second of a landing that is felt, and of the hardest.</summary>
    private const float SoftLanding = 3, HardestLanding = 38;

    /// <summary>Seconds between two showers, and metres by which the feet stand apart.</summary>
    private const float SparkInterval = 0.05f, Straddle = 0.4f;

    private readonly SimplePointVFXParameters dust = new(VisualEffectType.MechStep);
    private readonly SimpleDirectedVFXParameters sparks = new(VisualEffectType.DirectedSparks);

    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    private double nextSparks;
    private bool isLeft;

    /// <param name="place">The ground below him.</param>
    /// <param name="speed">Downward.</param>
    public void Land(Vector3 place, float speed)
    {
        if (speed < SoftLanding) return;
        dust.Set(place);
        vfxManager.EmitEffect(dust);
        soundManager.Play(SoundType.LandHard, place, 0);
        cameraManager.StartCameraEffect(CameraEffectType.Shake, Numbers.Lerp(0.15f, 0.8f, Numbers.InverseLerp(SoftLanding, HardestLanding, speed)));
    }

    /// <summary>Called once a physics step.</summary>
    public void Slide(Vector3 place, Vector3 velocity)
    {
        if (clock.Now < nextSparks) return;
        nextSparks = clock.Now + SparkInterval;
        isLeft = !isLeft;
        var way = velocity.Flat().Unit();
        var foot = place + Vector3.Cross(Vector3.UnitY, way) * (isLeft ? -Straddle : Straddle) + Vector3.UnitY * 0.05f;
        // They fly up and stay behind.
        sparks.Set(foot, (Vector3.UnitY - way).Unit());
        vfxManager.EmitEffect(sparks);
        dust.Set(foot);
        vfxManager.EmitEffect(dust);
    }
}
