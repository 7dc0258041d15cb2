using Halyard.Game.Common;
using Halyard.Game.Global.Services;
using Halyard.Game.Launch;

namespace Halyard.Engine.Tests;

internal sealed partial class TestWorld
{
    /// <summary>The whole game in one of its modes. Unless asked for, no offer of an advert interrupts it.</summary>
    public static TestWorld Launch(string mode, bool waits = true, ServiceLevel services = ServiceLevel.Off)
    {
        if (mode is "City" or "GlobalGame") NeedsCityAttribute.AssertMarked();
        return Of(log => new Launcher { Services = services, AsksConsent = false }.Start(mode, log, waits: waits));
    }

    static partial void Prepare(World world) => MissionLayers.AddTo(world);
}
