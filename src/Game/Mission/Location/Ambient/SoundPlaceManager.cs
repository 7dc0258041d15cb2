/*
 * Plays one SoundPlace picked at random from ActiveObjects, then draws a pause that holds for all
 * of them together.
 */
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Location.Placed;

namespace Halyard.Game.Mission.Location.Ambient;

/// <summary>Plays occasional sounds at positions round the player, such as a gull's cry on the quay.</summary>
[Singleton]
public sealed class SoundPlaceManager : HelperManager<SoundPlace>
{
    private const float LeastPause = 3, MostPause = 12;

    [Inject] private ISoundManager soundManager = null!;
    private double nextTime;

    private RandomSource Random => field ??= World.RandomFor("Sound");

    protected override void OnStep()
    {
        // Without active places the deadline stays as it is, so once it has passed, the next place
        // to appear is heard at once.
        if (ActiveObjects.Count == 0 || Clock.Now < nextTime) return;
        nextTime = Clock.Now + Random.Range(LeastPause, MostPause);
        var place = Random.Pick(ActiveObjects);
        soundManager.Play(place.Sound, place.Transform.Position, 0);
    }
}
