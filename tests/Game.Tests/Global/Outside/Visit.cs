using Halyard.Engine;
using Halyard.Engine.Input;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Adverts.Posters;
using Halyard.Game.Global.Analytics;
using Halyard.Game.Global.Services;
using Halyard.Game.Global.Storage;
using Halyard.Game.Launch;

namespace Halyard.Game.Tests.Global.Outside;

/// <summary>One run of the whole game with outside services, on a save folder that the next run can take over.</summary>
internal sealed class Visit : IDisposable
{
    private readonly TestWorld test;

    /// <param name="hours">Since the usual date of tests.</param>
    public Visit(ServiceLevel services, string mode = "Menu", string? folder = null, double hours = 0, bool asksConsent = false)
    {
        var launcher = new Launcher { Services = services, AsksConsent = asksConsent, Date = Engine.Time.Calendar.UsualStart.AddHours(hours) };
        test = TestWorld.Of(log => launcher.Start(mode, log, folder));
        World.Commands.AreAllowed = true;
    }

    public World World => test.World;
    public IAdsManager Ads => Get<IAdsManager>();
    public IStorageManager Storage => Get<IStorageManager>();

    public T Get<T>() where T : class, IBean => World.Companion<LiveContexts>().Find<T>()!;

    public int Sent(string part) => Get<DummyAnalyticsAdapter>().LogList.Count(line => line.Contains(part));

    public bool Shows(string control) => World.Interface.Find(control) is { } found && World.Interface.Focus.CanHold(found);

    public void Wait(double seconds) => World.Run(seconds, 10);

    /// <summary>Waits until the advert service has started and loaded, for a newcomer too.</summary>
    public Visit WithAdverts()
    {
        Get<LocalAdService>().ServesNewcomers = true;
        Wait(22);
        return this;
    }

    public void Do(Action action)
    {
        using (World.Enter()) action();
        Wait(0.1);
    }

    public void Press(Button button)
    {
        foreach (bool isDown in (bool[])[true, false])
        {
            World.Input.Set(button, isDown);
            World.Frame(1 / 60.0);
        }
    }

    /// <summary>As a gamepad would.</summary>
    public void Choose(string control)
    {
        Assert.True(Shows(control), $"There is no \"{control}\" to choose.");
        World.Interface.Find(control)!.TakeFocus();
        Press(Button.PadA);
    }

    public void Dispose() => test.Dispose();
}
