using Halyard.Game.Common;
using Halyard.Game.Global.Services;
using Halyard.Game.Launch;

namespace Halyard.Engine.Tests;

internal sealed partial class TestWorld
{
    /// <summary>The whole game in one of its modes. Unless asked for, no offer of an advert interrupts it.</summary>
    /// <param name="isDrawn">False spares the city its models, where the test only plays.</param>
    public static TestWorld Launch(string mode, bool waits = true, ServiceLevel services = ServiceLevel.Off, bool isDrawn = true,
        int seed = World.UsualSeed)
    {
        if (mode is "City" or "GlobalGame") NeedsCityAttribute.AssertMarked();
        return Of(log => new Launcher { Services = services, AsksConsent = false, IsDrawn = isDrawn, Seed = seed }.Start(mode, log, waits: waits));
    }

    static partial void Prepare(World world) => MissionLayers.AddTo(world);
}
