using Halyard.City.Look.Decks;
using Halyard.City.Look.Landmarks;
using Halyard.City.Look.Structures;
using Halyard.City.Paths;
using Halyard.City.Plan;
using Halyard.Engine.Models;
using Halyard.Engine.Objects;

namespace Halyard.City.Look;

/// <summary>Models of landmarks, bridges, piers and the metro. They are seen from everywhere, so all are made before the city is shown.</summary>
public sealed class CityStructures
{
    private readonly StructureSurfaces lights;

    /// <summary>All structures, decks first.</summary>
    private readonly Structure[] structures;

    private readonly int deckCount;

    /// <summary>The hill that was stolen, and what comes and goes on it, in the order of <see cref="HillParts"/>.</summary>
    private readonly Structure[] hill;

    private CityStructures(CityContent city, Surfaces surfaces, StructureSurfaces lights, Task<WalkableCity> walkable)
    {
        this.lights = lights;
        using var workshop = new Workshop(city, surfaces);
        var landmarks = city.Landmarks.Where(landmark => landmark.Plan.Aloft == null);
        Func<Structure>[] decks = [.. city.Decks.SelectMany(deck => DeckModeller.Plan(deck, workshop))];
        Func<Structure>[] jobs =
        [
            .. decks, .. landmarks.Select(landmark => (Func<Structure>)(() => LandmarkModeller.Make(landmark, workshop))),
            .. LandingSteps.Plan(workshop), .. LandmarkModeller.PlanFences(landmarks, workshop),
        ];
        (deckCount, HillPlan) = (decks.Length, Array.Find(city.Plan.Sites, site => site.Aloft != null)?.Aloft);
        var made = new Structure[jobs.Length];
        Parallel.For(0, jobs.Length, i => made[i] = jobs[i]());
        hill = [.. city.Landmarks.Except(landmarks).SelectMany(landmark => LandmarkModeller.MakeHill(landmark, workshop))];
        structures = [.. made, .. walkable.Result.MetroHalls.Select(site => MetroDoors.MakeHall(site, workshop))];
    }

    /// <summary>
    /// Starts making all structures. It registers its surfaces before it returns, so that others may use them while the work goes on.
    /// </summary>
    public static Task<CityStructures> Make(CityContent city, Surfaces surfaces, Task<WalkableCity> walkable)
    {
        var lights = new StructureSurfaces(surfaces);
        return Task.Run(() => new CityStructures(city, surfaces, lights, walkable));
    }

    /// <param name="deckLayer">Of bridges, piers, tunnels and the viaduct.</param>
    /// <param name="furnitureLayer">Of what the camera passes.</param>
    public void AddTo(SceneObject root, int deckLayer, int furnitureLayer)
    {
        root.Add(new NightLighting(lights));
        for (int i = 0; i < structures.Length; i++) structures[i].AddTo(root, i < deckCount ? deckLayer : structures[i].GivesWay ? furnitureLayer : null);
        root.AddChild("Bulbs").Add(new LampGlows([.. structures.SelectMany(structure => structure.Glows)]));
    }

    /// <summary>The shapes that a site of the plan may have.</summary>
    public static IEnumerable<string> Shapes => LandmarkModeller.Shapes;

    /// <summary>The models of all that is always there.</summary>
    public IEnumerable<Model> Lasting => structures.Select(structure => structure.Model).OfType<Model>();

    /// <summary>Plan of the floating hill; null in a city without one.</summary>
    public AloftPlan? HillPlan { get; }

    /// <summary>A map of the hill, or null in a city without one. Only to be asked for before it is shown.</summary>
    /// <param name="height">Of its plateau.</param>
    public FloorPlan? PlanOfHill(float height) => hill is [{ Model: { } model }, ..] ? new(model, point => point.Y - height) : null;

    /// <summary>
    /// Adds the hill and its parts, each on an object of its own, since the city has them only at times. Null in a city without a hill.
    /// </summary>
    public HillParts? AddHill(SceneObject root)
    {
        if (hill is not [var ground, var ropes, var knot, var complaints, var park]) return null;
        var body = ground.AddTo(root);
        body.AddChild("Bulbs").Add(new LampGlows([.. ground.Glows]));
        return new(body, ropes.AddTo(root), knot.AddTo(root), complaints.AddTo(root), park.AddTo(root));
    }
}
