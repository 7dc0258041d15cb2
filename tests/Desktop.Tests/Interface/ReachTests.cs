using Halyard.Desktop.Interface;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Services;
using Halyard.Game.Launch;

namespace Halyard.Desktop.Tests.Interface;

public class ReachTests
{
    private static readonly InterfaceKey[] Arrows = [InterfaceKey.Up, InterfaceKey.Down, InterfaceKey.Left, InterfaceKey.Right];

    [Fact]
    public void The_arrow_keys_lead_to_every_control_of_every_screen()
    {
        using var test = TestWorld.Launch("Menu", services: ServiceLevel.Trial);
        var world = test.World;
        using var painter = new InterfacePainter(world);
        world.Interface.Resize(1280, 720);
        var tour = Launcher.Tour(world);
        var lost = new List<string>();
        foreach (string screen in tour.Names)
        {
            tour.Go(screen);
            lost.AddRange(OutOfReach(world.Interface).Select(control => $"{screen}: {control.Object.Name}"));
        }
        Assert.True(lost.Count == 0, string.Join('\n', lost));
    }

    private static IEnumerable<Control> OutOfReach(InterfaceSpace space)
    {
        var controls = space.Canvases.SelectMany(canvas => canvas.Object.AllBelow<Control>()).Where(space.Focus.CanHold).ToHashSet();
        var next = new Stack<Control>();
        if (space.Focus.Current is { } first) next.Push(first);
        while (next.TryPop(out var control))
        {
            if (!controls.Remove(control)) continue;
            foreach (var arrow in Arrows)
                if (space.Focus.Next(control, arrow) is { } reached) next.Push(reached);
        }
        return controls;
    }
}
