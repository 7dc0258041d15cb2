using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Look.Houses;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Cityscape;

/// <summary>
/// Chooses which of the city's lights before shops, doors and murals burn: those nearest to the camera, as many as there are light sources for them.
/// Where there are more, the farthest fade, so that none is seen to go out.
/// </summary>
internal sealed class NearestFrontLights : Component
{
    private const int Sources = 64;

    /// <summary>
    /// Metres that the camera moves before they are chosen anew; those from the nearest light that is left out within which the others fade; and
    /// those beyond which none is seen.
    /// </summary>
    private const float Stride = 2, FadeBand = 12, Gone = 75;

    /// <summary>Reach in metres of a light that counts by its distance alone. What reaches further is also seen from further away.</summary>
    private const float UsualReach = 15;

    private readonly FrontLights.Light[] lights;
    private readonly float[] distances;
    private readonly int[] order;

    /// <summary>What burns, and the same with the colours of this frame.</summary>
    private readonly FrontLights.Light[] chosen = new FrontLights.Light[Sources], burning = new FrontLights.Light[Sources];
    private Vector3 chosenAt = new(float.PositiveInfinity);
    private float farthest;

    /// <param name="lights">Those of the whole city.</param>
    /// <param name="buildings">Some lamps of murals, which stand metres before their wall, are inside the next house and light nothing.</param>
    public NearestFrontLights(FrontLights.Light[] lights, Building[] buildings)
    {
        this.lights = Array.FindAll(lights, light => light.Reach == UsualReach || !Array.Exists(buildings, building => Holds(building, light.Place)));
        (distances, order) = (new float[this.lights.Length], new int[this.lights.Length]);
    }

    protected override void OnCreate() => Object.Add(new FrontLights(burning));

    protected override void OnLateFrame()
    {
        if (World.Picture.MainEye is not { } eye) return;
        var place = eye.Transform.Position;
        if (Vector3.Distance(place, chosenAt) > Stride) Choose(place);
        for (int i = 0; i < Sources; i++)
            burning[i] = chosen[i] with { Colour = chosen[i].Colour * Numbers.SmoothStep(0, 1, (farthest - DistanceTo(chosen[i], place)) / FadeBand) };
    }

    private static bool Holds(Building building, Vector3 place)
    {
        if (place.Y < building.Bottom || place.Y > building.Top) return false;
        Vector2 at = new(place.X, place.Z), least = building.Corners[0], most = least;
        foreach (var corner in building.Corners) (least, most) = (Vector2.Min(least, corner), Vector2.Max(most, corner));
        return Vector2.Clamp(at, least, most) == at && building.Outline.Contains(at);
    }

    private static float DistanceTo(in FrontLights.Light light, Vector3 place) => Vector3.Distance(place, light.Place) * UsualReach / light.Reach;

    private void Choose(Vector3 place)
    {
        chosenAt = place;
        int count = 0;
        for (int i = 0; i < lights.Length; i++)
            if (DistanceTo(lights[i], place) is var distance && distance < Gone) (distances[count], order[count++]) = (distance, i);
        Array.Sort(distances, order, 0, count);
        farthest = count > Sources ? distances[Sources] : float.MaxValue;
        for (int i = 0; i < Sources; i++) chosen[i] = i < count ? lights[order[i]] : default;
    }
}
