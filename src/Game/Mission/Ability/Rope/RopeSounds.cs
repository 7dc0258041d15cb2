using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Dialing;

namespace Halyard.Game.Mission.Ability.Rope;

/// <summary>The sounds at both ends of the rope: the hook that strikes, and the winch that pulls the hero after it.</summary>
internal sealed class RopeSounds(ISoundManager soundManager)
{
    private const string OnStone = "Rope/Hook", OnMetal = "Rope/Hook/Metal", OnWood = "Rope/Hook/Wood", OnSoft = "Rope/Hook/Soft", Winch = "Rope/Winch";

    /// <summary>The winch's playback rate at rest and at full speed, and that speed in metres a second.</summary>
    private const float SlowPitch = 0.7f, FastPitch = 1.35f, FullSpeed = 40;

    /// <summary>Metres behind the end of the rope within which its hold is searched for.</summary>
    private const float Reach = 0.5f;

    private int winch = -1;

    public void Strike(Transform hand, in RopeShootInfo info, in QueryFilter holds)
    {
        var way = info.RopeRayHitPosition - hand.Position;
        var substance = hand.Object.World.Physics.Ray(hand.Position, way, way.Length() + Reach, holds).Substance;
        soundManager.Play(SoundOf(info.Kind, substance), info.RopeRayHitPosition, 0);
    }

    /// <param name="speed">Of the hero in metres a second; null while nothing pulls him.</param>
    public void Pull(Transform hero, float? speed)
    {
        if (speed is not { } now)
        {
            Stop();
            return;
        }
        if (winch < 0) winch = soundManager.Play(Winch, hero, 0);
        soundManager.SetPitch(winch, float.Lerp(SlowPitch, FastPitch, Numbers.InverseLerp(0, FullSpeed, now)));
    }

    public void Stop()
    {
        if (winch >= 0) soundManager.Stop(winch);
        winch = -1;
    }

    private static string SoundOf(EntityType? caught, Substance substance) => caught switch
    {
        EntityType.Vehicle => OnMetal,
        EntityType.NPC or EntityType.Boss => OnSoft,
        _ => substance switch
        {
            Substance.Metal => OnMetal,
            Substance.Wood => OnWood,
            Substance.Grass or Substance.Sand or Substance.Water => OnSoft,
            _ => OnStone,
        },
    };
}
