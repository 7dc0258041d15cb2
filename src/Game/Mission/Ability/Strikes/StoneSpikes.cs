/*
 * Shows rows of spikes from a pool that grows on demand. Raise starts an idle row or adds one, and
 * each row then moves itself every frame until it switches its object off, which makes it free for
 * Raise again.
 */
using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Engine.Scenes;

namespace Halyard.Game.Mission.Ability.Strikes;

/// <summary>The visible stone spikes: they shoot out of the ground, stand for a moment and sink back.</summary>
internal sealed class StoneSpikes(Scene scene)
{
    private const string Model = "powers/stone_spikes";

    private readonly List<Row> rows = [];

    public static void Preload(World world) => world.Preload.Models(Model);

    public void Raise(Vector3 place, Quaternion rotation)
    {
        var row = rows.Find(row => !row.Object.IsActive);
        if (row == null)
        {
            var thing = scene.AddObject("Stones");
            thing.Add(new ModelRenderer { Model = thing.World.Models.Get(Model) });
            rows.Add(row = thing.Add(new Row()));
        }
        row.Begin(place, rotation);
    }

    private sealed class Row : Component
    {
        private const float RiseTime = 0.12f, StandTime = 1.1f, SinkTime = 0.7f, Depth = 2.4f;

        private double start;
        private Vector3 place;

        public void Begin(Vector3 place, Quaternion rotation)
        {
            (this.place, start) = (place, Clock.Now);
            // Starts at full depth before the object is switched on, so a reused row doesn't show
            // where it last stood.
            Transform.Place(place - Vector3.UnitY * Depth, rotation);
            Object.IsActive = true;
        }

        protected override void OnFrame()
        {
            float time = (float)(Clock.Now - start), sunk = time - RiseTime - StandTime;
            // Share of Depth still underground. The root makes the rise fast at first: after 0.03
            // of 0.12 seconds it is 1 - 0.5, so 1.2 metres. The clamp then holds it at 0 while the
            // row stands.
            float below = sunk > 0 ? Numbers.SmoothStep(0, 1, sunk / SinkTime) : 1 - MathF.Sqrt(Math.Clamp(time / RiseTime, 0, 1));
            Transform.Position = place - Vector3.UnitY * (Depth * below);
            if (sunk > SinkTime) Object.IsActive = false;
        }
    }
}
