using Halyard.Game.Common;
using Halyard.Game.Launch;

namespace Halyard.Engine.Tests;

internal sealed partial class TestWorld
{
    /// <summary>The whole game in one of its modes.</summary>
    public static TestWorld Launch(string mode, bool waits = true)
    {
        if (mode is "City" or "GlobalGame") NeedsCityAttribute.AssertMarked();
        return Of(log => new Launcher().Start(mode, log, waits: waits));
    }

    static partial void Prepare(World world) => MissionLayers.AddTo(world);
}
