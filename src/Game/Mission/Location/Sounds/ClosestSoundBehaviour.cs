using System.Numerics;

namespace Halyard.Game.Mission.Location.Sounds;

/// <summary>Plays where the player is closest to it, and moves there at once when that changes.</summary>
internal sealed class ClosestSoundBehaviour(string soundType) : BaseSoundBehaviour(soundType, SoundBehaviourType.Closest)
{
    private const int Nothing = -1;

    /// <summary>Metres within which it is the player's own, and its volume then, so that he can still hear his radio.</summary>
    private const float OwnReach = 3, OwnVolume = 0.3f;

    /// <summary>Seconds in which it dies away once it exists nowhere any more: a siren is not cut off in its wail.</summary>
    private const float DyingSeconds = 1.5f;

    private int playbackId = Nothing;

    public override void ProcessOnFixedUpdate()
    {
        if (Positions.Count == 0)
        {
            if (playbackId != Nothing) SoundManagerInstance.CrossfadeTo(playbackId, "", DyingSeconds);
            playbackId = Nothing;
            return;
        }
        var place = FindClosest();
        // One that was refused, or had to go for a nearer sound, is tried again.
        if (SoundManagerInstance.IsPlaying(playbackId)) SoundManagerInstance.SetPosition(playbackId, place);
        else playbackId = SoundManagerInstance.Play(SoundType, place, 0);
        SoundManagerInstance.SetVolume(playbackId, Vector3.Distance(place, PlayerPos) < OwnReach ? OwnVolume : 1);
    }

    private Vector3 FindClosest()
    {
        var player = PlayerPos;
        var closest = Positions[0];
        foreach (var place in Positions)
            if (Vector3.DistanceSquared(place, player) <= Vector3.DistanceSquared(closest, player)) closest = place;
        return closest;
    }
}
