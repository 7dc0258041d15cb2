using System.Numerics;
using Halyard.Desktop.Interface;
using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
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

        // Each part is painted alone. What belongs to a place in the city may lie anywhere.
        var parts = world.Interface.Canvases.SelectMany(canvas => canvas.Object.AllBelow<Visual>()).Where(part => part.IsEnabled).ToList();
        var owners = new Visual?[Width * Height];
        var overlaps = new HashSet<string>();
        parts.ForEach(part => part.IsEnabled = false);
        foreach (var part in parts.Where(part => part is not BloodEmitter))
        {
            part.IsEnabled = true;
            byte[] cover = Cover();
            part.IsEnabled = false;
            for (int i = 0; i < cover.Length; i++)
            {
                if (cover[i] < 64) continue;
                if (owners[i] is { } other && other is not TargetMarkObject && part is not TargetMarkObject) overlaps.Add($"{other} and {part}");
                owners[i] = part;
            }
        }

        Assert.Empty(overlaps);
        Assert.Empty(world.Interface.CutTexts);
        Assert.InRange(100.0 * owners.Count(owner => owner != null) / owners.Length, 5, 8.5);

        // A hard moment of an ordinary job: no brawl, pursuit, warning or first tip on top of it.
        var rare = parts.Where(part => Rarities.Contains(part.Object.Name) || Rarities.Contains(part.Object.Parent?.Name)).ToHashSet();
        Assert.InRange(100.0 * owners.Count(owner => owner != null && !rare.Contains(owner)) / owners.Length, 4, 6.3);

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
