using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Sound;

namespace Halyard.Game.Mission.Weapon.Controls;

/// <summary>Tells with glints at the muzzle and a rising hum that a heavy arm is on its way up, and that the shot will come.</summary>
internal sealed class SlowArm(ISoundManager soundManager, IVFXManager vfxManager)
{
    /// <summary>Seconds to raise a gun from which on one would think that nothing happens.</summary>
    public const float Slow = 1;

    private const string Hum = "Attack/Minigun/Spin";
    private const float LowestPitch = 0.5f, HighestPitch = 1.5f, LeastVolume = 0.3f;

    /// <summary>Seconds between two glints at first, and right before the shot.</summary>
    private const float FirstPause = 0.16f, LastPause = 0.05f;

    private readonly ParentedVFXParameters glint = new();
    private int sound = -1;
    private double nextGlint;

    /// <param name="muzzles">Where it glows.</param>
    /// <param name="share">How far the arm has come, from 0 to 1.</param>
    /// <param name="now">The time of the game.</param>
    public void Show(List<Transform> muzzles, float share, double now)
    {
        if (muzzles.Count == 0) return;
        if (sound == -1) sound = soundManager.Play(Hum, muzzles[0], 0);
        soundManager.SetParams(sound, Numbers.Lerp(LeastVolume, 1, share), Numbers.Lerp(LowestPitch, HighestPitch, share));
        if (now < nextGlint) return;
        nextGlint = now + Numbers.Lerp(FirstPause, LastPause, share);
        foreach (var muzzle in muzzles)
        {
            glint.Set(VisualEffectType.MuzzleFireLaserLight, muzzle);
            vfxManager.EmitEffect(glint);
        }
    }

    public void Stop()
    {
        if (sound == -1) return;
        soundManager.Stop(sound);
        (sound, nextGlint) = (-1, 0);
    }
}
