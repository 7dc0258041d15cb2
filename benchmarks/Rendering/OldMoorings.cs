using System.Numerics;
using Halyard.Desktop.Windows;
using Halyard.Engine.Maths;
using Halyard.Engine.Picture;
using Halyard.Game.Content;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Mission.Traffic;

namespace Halyard.Benchmarks.Rendering;

/// <summary>The hero looks up a lane of the oldest quarter, toward the towers: the dearest view from a street.</summary>
internal static class OldMoorings
{
    public const string QualitiesName = "Low against Medium in Old Moorings", CrowdName = "A crowd in Old Moorings on High";

    private const int People = 60, Cars = 40;

    public static bool CompareQualities(GameWindow window)
    {
        using var game = Arrive(window);
        double low = double.MaxValue, medium = double.MaxValue;
        for (int turn = 0; turn < 2; turn++) (low, medium) = (Math.Min(low, Cost(LiveGame.Low)), Math.Min(medium, Cost(LiveGame.Medium)));
        Console.WriteLine($"  Low {low:0} ms, Medium {medium:0} ms of processor time a frame");
        return Budget.Holds("Low against Medium", low / medium, 0.5);

        double Cost(int quality)
        {
            game.Choose(quality);
            game.Draw();
            return Enumerable.Range(0, LiveGame.FramesOfReflections).Select(_ => game.Draw()).Order().ElementAt(LiveGame.FramesOfReflections / 2);
        }
    }

    /// <summary>Counted at the driver, in the dearest frame of a round. The game's own people and cars make room for as many as there may ever be.</summary>
    public static bool CountCrowd(GameWindow window)
    {
        using var game = Arrive(window);
        game.Choose(LiveGame.High);
        game.Command("crowd off", "traffic off");
        AddCrowd(game);
        bool holds = true;
        foreach (int hour in (int[])[9, 22])
        {
            game.World.Picture.Hour = hour;
            game.Draw();
            var frames = Enumerable.Range(0, LiveGame.FramesOfReflections).Select(_ => (Time: game.Draw(), game.DrawCalls, game.Triangles)).ToArray();
            holds &= Budget.Holds($"draw calls at {hour} o'clock", frames.Max(frame => frame.DrawCalls), 1500);
            holds &= Budget.Holds($"triangles at {hour} o'clock", frames.Max(frame => frame.Triangles), 2_000_000);
        }
        return holds;
    }

    private static LiveGame Arrive(GameWindow window)
    {
        var game = new LiveGame(window);
        game.Enter(GameModeType.GlobalGame);
        game.Command("hero to -147 4.2 -592 13");
        game.Settle();
        return game;
    }

    /// <summary>The worst case: all are in the view, no two people share a model, and there are cars of every kind that drives in the streets.</summary>
    private static void AddCrowd(LiveGame game)
    {
        var world = game.World;
        var eye = world.Picture.MainEye!.Transform;
        var ahead = eye.Forward.Flat().Unit();
        string[] people = [.. Directory.GetFiles(world.Content.PathOf("models/people"), "*.glb").Select(file => Path.GetFileNameWithoutExtension(file))
            .Where(name => !name.StartsWith("clips")).Order().Select(name => $"people/{name}")];
        var database = game.Find<IDatabaseManager>();
        string[] cars = [.. database.GetAllInfoByType<CarForSpawn>().Where(spawn => !spawn.VehicleName.Name.StartsWith("Vehicle/Special", StringComparison.Ordinal))
            .Select(spawn => database.GetInfo(spawn.VehicleName).Model).Where(model => model != "").Distinct()];
        for (int i = 0; i < People; i++) Put(people[i], 5 + i * 1.5f, i % 2 * 5 - 2.5f);
        for (int i = 0; i < Cars; i++) Put(cars[i % cars.Length], 10 + i * 4, i % 2 * 2.4f - 1.2f);

        void Put(string model, float metres, float aside)
        {
            var thing = world.Scenes.Active.AddObject(model);
            thing.Transform.Place(eye.Position + ahead * metres + eye.Right * aside - Vector3.UnitY * 2, Rotations.Look(ahead));
            thing.Add(new ModelRenderer { Model = world.Models.Get(model) });
        }
    }
}
