using Halyard.Game.Launch;

namespace Halyard.Game.Tests.Global;

public class MenuTests
{
    [Fact]
    public void Boots()
    {
        using var world = new Launcher().Start("Menu");
        world.Run(1);
        TestContext.Current.TestOutputHelper!.WriteLine(string.Join(", ", world.Interface.Canvases.Select(c => c.Object.Name)));
        foreach (var line in world.Log.Recent()) TestContext.Current.TestOutputHelper!.WriteLine(line.ToString());
        Assert.Equal(0, world.Log.Errors);
        Assert.Equal("Continue", world.Interface.Focus.Current?.Caption);
    }
}
