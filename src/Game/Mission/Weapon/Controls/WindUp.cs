using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Content;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Weapon.Controls;

/// <summary>The wind-up of a gun that fires only after its trigger was held for a while.</summary>
internal sealed class WindUp(RangeWeaponInfo definition, ISoundManager soundManager, IPlayerManager playerManager)
{
    /// <summary>Rate of the barrels at full speed, in degrees a second; faster ones would seem to stand still between two frames.</summary>
    private const float BarrelSpeed = 1100;

    private const float LowestPitch = 0.35f;
    private static readonly int ShootingHash = AnimationName.Hash("Shooting"), PrepareHash = AnimationName.Hash("Prepare");

    private int soundId = -1;

    /// <summary>How fast the barrels turn, from 0 at rest to 1.</summary>
    public float Share { get; private set; }

    /// <summary>Time that the trigger still has to be held.</summary>
    public float SecondsLeft => (1 - Share) * definition.StartDelay;

    public bool IsAnimationReady => Share > 1 - 1e-4f;

    public void Step(bool isTriggered) => Share = Numbers.Toward(Share, isTriggered ? 1 : 0, Clock.Step / definition.StartDelay);

    /// <summary>Turns the barrels, and tells the weapon's own animator if it has one; once a frame.</summary>
    public void Show(List<Transform> muzzles, float delta)
    {
        if (playerManager.GetCurrentPlayerPresenter().GetWeaponAnimator() is { } animator)
        {
            animator.Set(ShootingHash, IsAnimationReady);
            animator.Set(PrepareHash, Share > 0 && !IsAnimationReady);
        }
        if (Share == 0 || muzzles.Count == 0)
        {
            Stop();
            return;
        }
        if (soundId == -1) soundId = soundManager.Play(definition.WindUpSound, muzzles[0], 0);
        soundManager.SetParams(soundId, MathF.Sqrt(Share), Numbers.Lerp(LowestPitch, 1, Share));
        foreach (var muzzle in muzzles)
            muzzle.Object.FindUpwards<WeaponModelHelper>()?.Barrels?.LocalRotation *= Rotations.About(Vector3.UnitZ, BarrelSpeed * Share * delta);
    }

    public void Stop()
    {
        soundManager.Stop(soundId);
        (Share, soundId) = (0, -1);
    }
}
