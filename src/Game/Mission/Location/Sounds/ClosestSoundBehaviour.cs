using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.Location.Sounds;

/// <summary>Plays where the player is closest to it, and moves there at once when that changes.</summary>
internal sealed class ClosestSoundBehaviour(string soundType, float ownVolume, float lastingVolume)
    : BaseSoundBehaviour(soundType, SoundBehaviourType.Closest)
{
    private const int Nothing = -1;

    /// <summary>Metres within which it becomes the player's own, and up to which it stays so.</summary>
    private const float OwnReach = 3, OwnLimit = 8;

    /// <summary>Seconds in which it dies away once it exists nowhere any more: a siren is not cut off in its wail.</summary>
    private const float DyingSeconds = 1.5f;

    /// <summary>Metres a second that sound goes, and the most at which something is thought to come or go.</summary>
    private const float SoundSpeed = 343, MostSpeed = 50;

    /// <summary>Metres from one look to the next from which on another one has become the nearest.</summary>
    private const float AnotherOne = 14;

    /// <summary>Seconds in which the pitch follows.</summary>
    private const float PitchSeconds = 0.25f;

    /// <summary>Metres within which it is close, and the seconds there at which it begins and ends to fall back. Farther off they run backwards.</summary>
    private const float CloseReach = 60, FreshSeconds = 5, LastingSeconds = 9;

    /// <summary>
    /// Seconds of a round in which one that has fallen back rests and is heard again, which lets a chase breathe, and by how many times as many decibels
    /// it falls back in a rest.
    /// </summary>
    private const float RoundSeconds = 16, Rest = 3;

    private int playbackId = Nothing;
    private Vector3 before, velocity;
    private float away, wantedPitch = 1, pitch = 1, closeSeconds, round, sinceCollected;
    private bool isOwn;

    /// <summary>Finds how fast it moves, and comes or goes: what comes sounds higher, and what has passed lower.</summary>
    public override void OnCollected(float seconds)
    {
        if (Positions.Count == 0) return;
        var place = FindClosest();
        float distance = Vector3.Distance(place, PlayerPos);
        bool isSame = Vector3.Distance(place, before) < AnotherOne;
        float approach = isSame ? Math.Clamp((away - distance) / seconds, -MostSpeed, MostSpeed) : 0;
        wantedPitch = SoundSpeed / (SoundSpeed - approach);
        velocity = isSame ? (place - before) / seconds : Vector3.Zero;
        (before, away, sinceCollected) = (place, distance, 0);
    }

    public override void ProcessOnFixedUpdate(float delta)
    {
        // Between two looks it moves on, or the siren of a fast car would fall behind and catch up five times a second.
        var place = Positions.Count > 0 ? FindClosest() + velocity * sinceCollected : default;
        sinceCollected += delta;
        float distance = Positions.Count > 0 ? Vector3.Distance(place, PlayerPos) : float.PositiveInfinity;
        closeSeconds = Math.Clamp(closeSeconds + (distance < CloseReach ? delta : -delta), 0, LastingSeconds);
        if (Positions.Count == 0)
        {
            if (playbackId != Nothing) SoundManagerInstance.CrossfadeTo(playbackId, "", DyingSeconds);
            playbackId = Nothing;
            return;
        }
        // One that was refused, or had to go for a nearer sound, is tried again.
        if (SoundManagerInstance.IsPlaying(playbackId)) SoundManagerInstance.SetPosition(playbackId, place);
        else playbackId = SoundManagerInstance.Play(SoundType, place, 0);
        pitch += (wantedPitch - pitch) * Numbers.Approach(PitchSeconds, delta);
        SoundManagerInstance.SetPitch(playbackId, pitch);
        if (closeSeconds >= LastingSeconds) round = (round + delta / RoundSeconds) % 1;
        else if (closeSeconds <= FreshSeconds) round = 0;
        float rest = Math.Clamp(1.5f * MathF.Sin(round * MathF.Tau), 0, 1);
        float volume = MathF.Pow(lastingVolume, Numbers.InverseLerp(FreshSeconds, LastingSeconds, closeSeconds) * float.Lerp(1, Rest, rest));
        isOwn = distance < (isOwn ? OwnLimit : OwnReach);
        SoundManagerInstance.SetVolume(playbackId, isOwn ? ownVolume : volume);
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
