using System.Numerics;
using Halyard.Desktop.Interface;
using Halyard.Engine;
using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Localization;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Hud.Effects;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Vehicle;
using SkiaSharp;

namespace Halyard.Desktop.Tests.Interface;

public class HudLayoutTests
{
    private const int Width = 1280, Height = 720;

    private static readonly string[] Rarities = ["Zone", "Distance", "Brawl", "Tip", "UrgentMessages"];

    [Theory]
    [InlineData(LanguageType.De, Device.Keyboard)]
    [InlineData(LanguageType.Ur, Device.Gamepad)]
    [InlineData(LanguageType.En, Device.Keyboard, "Vehicle/Special/Plane")]
    [InlineData(LanguageType.Fr, Device.Gamepad, "Vehicle/Special/Mech")]
    public void With_everything_at_once_nothing_overlaps_and_the_city_stays_in_view(LanguageType language, Device device, string? vehicle = null)
    {
        using var test = TestWorld.Launch("Yard");
        var world = test.World;
        using var painter = new InterfacePainter(world);
        world.Interface.Resize(Width, Height);
        world.Commands.AreAllowed = true;
        Run(0.5);
        using (world.Enter()) GlobalContext.Instance.GetBean<ILocalizationManager>().ChangeLanguage(language);
        if (vehicle != null) Board();
        world.Input.LastDevice = device;
        foreach (string cheat in (string[])["money 250", "gems 5", "stars", "stars", "hero armour 1", "hero hurt 75", "hero learn 10", "hud blood off", "hud all"])
            world.Commands.Run(cheat);
        Run(0.3);

        // What belongs to a place in the city may lie anywhere.
        var (owners, overlaps) = PaintApart(world, painter);
        Assert.DoesNotContain(overlaps, pair => pair is not (TargetMarkObject, _) and not (_, TargetMarkObject));
        Assert.Empty(world.Interface.CutTexts);
        Assert.InRange(ShareOf(owner => true), 5, 17.6);

        // A hard moment of an ordinary job: no brawl, pursuit, warning or first tip on top of it.
        Assert.InRange(ShareOf(owner => !Rarities.Contains(owner.Object.Name) && !Rarities.Contains(owner.Object.Parent?.Name)), 4, 11.5);

        double ShareOf(Func<Visual, bool> counts) => 100.0 * owners.Count(owner => owner != null && counts(owner)) / owners.Length;

        void Board()
        {
            using (world.Enter())
            {
                var context = SceneContext.Instance;
                var depot = context.GetBean<VehicleDepot>();
                var place = context.GetBean<IPlayerManager>().GetPlayerPosition() + Vector3.UnitZ * 4;
                var status = depot.Create(depot.Database.GetInfo<VehicleInfo>(vehicle), place, Quaternion.Identity);
                depot.Park(status);
                context.GetBean<IDefaultPlayerActor>().ForceInteract(status.VehicleID);
            }
            Run(1.5);
            using var _ = world.Enter();
            Assert.True(SceneContext.Instance.GetBean<ICurrentActorProcessor>().GetCurrentActor().IsPlayerVehicleDrive());
        }

        void Run(double seconds)
        {
            for (int i = 0; i < seconds * 60; i++) world.Frame(1 / 60.0);
        }
    }

    [Fact]
    public void Marks_at_the_edge_keep_off_the_displays_and_off_each_other()
    {
        using var test = TestWorld.Launch("Yard");
        var world = test.World;
        using var painter = new InterfacePainter(world);
        world.Interface.Resize(Width, Height);
        world.Commands.AreAllowed = true;
        foreach (string cheat in (string[])["money 250", "stars", "hero hurt 75", "hud blood off", "hud all"]) world.Commands.Run(cheat);
        for (int i = 0; i < 20; i++)
        {
            using (world.Enter())
            {
                var (marks, hero) = (SceneContext.Instance.GetBean<ITargetMarkManager>(), SceneContext.Instance.GetBean<IPlayerManager>().GetPlayerTransform());
                Vector3[] places = [new(0, 0, -40), new(3, 0, -42), new(40, 8, 12)];
                for (int place = 0; place < places.Length; place++) marks.SetTarget(TargetMarkType.PlayerMapMark, -10 - place, hero.ToWorld(places[place]));
            }
            world.Frame(1 / 60.0);
        }

        painter.Prepare();
        var (_, overlaps) = PaintApart(world, painter);
        Assert.Equal(3, world.Interface.Canvases.SelectMany(canvas => canvas.Object.AllBelow<TargetMarkObject>()).Count(mark => mark.IsAtEdge));
        Assert.Empty(overlaps);
    }

    /// <summary>Paints each part of the interface alone.</summary>
    /// <returns>The uppermost part on each pixel, and the pairs of parts that overlap. Cloth may lie below its own words.</returns>
    private static (Visual?[] Owners, HashSet<(Visual, Visual)> Overlaps) PaintApart(World world, InterfacePainter painter)
    {
        var parts = world.Interface.Canvases.SelectMany(canvas => canvas.Object.AllBelow<Visual>()).Where(part => part.IsEnabled).ToList();
        var grounds = parts.OfType<Backdrop>().ToDictionary(ground => (Visual)ground, ground => ground.Object.AllBelow<Visual>());
        var owners = new Visual?[Width * Height];
        var overlaps = new HashSet<(Visual, Visual)>();
        parts.ForEach(part => part.IsEnabled = false);
        foreach (var part in parts.Where(part => part is not BloodEmitter and not HeartGlow))
        {
            part.IsEnabled = true;
            byte[] cover = Cover();
            part.IsEnabled = false;
            for (int i = 0; i < cover.Length; i++)
            {
                if (cover[i] < 64) continue;
                if (owners[i] is { } other && !overlaps.Contains((other, part)) && !(grounds.GetValueOrDefault(other)?.Contains(part) ?? false))
                    overlaps.Add((other, part));
                owners[i] = part;
            }
        }

        return (owners, overlaps);

        byte[] Cover()
        {
            using var picture = new SKBitmap(new SKImageInfo(Width, Height, SKColorType.Alpha8));
            using var canvas = new SKCanvas(picture);
            canvas.Clear();
            painter.Prepare();
            painter.Draw(canvas);
            return picture.Bytes;
        }
    }
}
