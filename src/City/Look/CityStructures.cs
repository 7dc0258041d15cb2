using Halyard.City.Look.Decks;
using Halyard.City.Look.Landmarks;
using Halyard.City.Look.Structures;
using Halyard.City.Paths;
using Halyard.Engine.Objects;

namespace Halyard.City.Look;

/// <summary>Landmarks, bridges, piers and the metro: they are seen from everywhere, so all are made before the city is shown.</summary>
public sealed class CityStructures
{
    private readonly StructureSurfaces lights;

    /// <summary>The decks come first.</summary>
    private readonly Structure[] structures;

    private readonly int deckCount;

    private CityStructures(CityContent city, Surfaces surfaces, StructureSurfaces lights, Task<WalkableCity> walkable)
    {
        this.lights = lights;
        var workshop = new Workshop(city, surfaces);
        // The city does not know yet where its hill has gone.
        var landmarks = city.Landmarks.Where(landmark => landmark.Plan.Shape != "upper");
        Func<Structure>[] decks = [.. city.Decks.SelectMany(deck => DeckModeller.Plan(deck, workshop))];
        Func<Structure>[] jobs =
        [
            .. decks, .. landmarks.Select(landmark => (Func<Structure>)(() => LandmarkModeller.Make(landmark, workshop))),
            .. LandingSteps.Plan(workshop),
        ];
        deckCount = decks.Length;
        var made = new Structure[jobs.Length];
        Parallel.For(0, jobs.Length, i => made[i] = jobs[i]());
        structures = [.. made, .. walkable.Result.MetroHalls.Select(site => MetroDoors.MakeHall(site, workshop))];
    }

    /// <summary>Adds to the surfaces before it returns, so that others may use them while the work goes on.</summary>
    public static Task<CityStructures> Make(CityContent city, Surfaces surfaces, Task<WalkableCity> walkable)
    {
        var lights = new StructureSurfaces(surfaces);
        return Task.Run(() => new CityStructures(city, surfaces, lights, walkable));
    }

    /// <param name="deckLayer">Of bridges, piers, tunnels and the viaduct.</param>
    public void AddTo(SceneObject root, int deckLayer)
    {
        root.Add(new NightLighting(lights));
        for (int i = 0; i < structures.Length; i++) structures[i].AddTo(root, i < deckCount ? deckLayer : null);
        root.AddChild("Bulbs").Add(new LampGlows([.. structures.SelectMany(structure => structure.Glows)]));
    }
}
