using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Engine.Timelines;

/// <summary>The height of the ground over the stage where a performer stands. It follows kerbs and slopes without a jerk.</summary>
internal sealed class Footing
{
    /// <summary>Metres above and below the stage in which ground is looked for.</summary>
    private const float Above = 1, Below = 2;

    /// <summary>Metres a second at which a performer rises or sinks to a kerb.</summary>
    private const float Speed = 0.9f;

    /// <summary>A performer who is farther away than this from where he was has been put there by a cut, in metres.</summary>
    private const float Jump = 0.5f;

    /// <summary>Seconds for which the ground below somebody who stands still is known.</summary>
    private const float Known = 0.5f;

    private Vector3 last;
    private float found;
    private float foundTime;
    private float lastTime;
    private bool isKnown;

    public float Height { get; private set; }

    /// <param name="world">Holds the ground.</param>
    /// <param name="place">Where the performer would stand on a level stage.</param>
    /// <param name="ground">Layers that count as ground.</param>
    /// <param name="time">Playback time.</param>
    public void Find(World world, Vector3 place, LayerMask ground, float time)
    {
        if (!isKnown || place != last || time < lastTime || time - foundTime > Known)
        {
            var hit = world.Physics.Ray(place + Vector3.UnitY * Above, -Vector3.UnitY, Above + Below, ground);
            if (!hit.Found) return;
            (found, foundTime) = (hit.Point.Y - place.Y, time);
        }
        bool isNear = isKnown && Vector3.Distance(place, last) < Jump && time >= lastTime;
        Height = isNear ? Numbers.Toward(Height, found, Speed * (time - lastTime)) : found;
        (last, lastTime, isKnown) = (place, time, true);
    }
}
