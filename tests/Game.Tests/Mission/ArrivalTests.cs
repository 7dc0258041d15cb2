/*
 * Launches the yard and checks two things about what the player sees: the loading cover stays,
 * with the clock held, while preloading is delayed, and the camera's far plane follows the quality
 * setting.
 */
using Halyard.Game.Global.Performance;

namespace Halyard.Game.Tests.Mission;

public sealed class ArrivalTests
{
    [Fact]
    public void The_loading_screen_holds_the_game_as_long_as_somebody_is_still_preloading()
    {
        using var test = TestWorld.Launch("Yard", waits: false);
        var world = test.World;
        bool Play(bool delays)
        {
            // The delay is asked for again before each frame. Once the calls stop, the cover can
            // lift.
            if (delays) world.Preload.Delay();
            world.Frame(0.02);
            return world.Picture.IsCovered;
        }

        // Play stands first in the condition so that every attempt advances a frame. Loading takes
        // real time, hence the limit of a minute.
        Assert.True(SpinWait.SpinUntil(() => Play(delays: true) && world.Scenes.Active.Name == "YardLocation", TimeSpan.FromMinutes(1)));
        double arrivedAt = world.Clock.Now;
        for (int frame = 0; frame < 100; frame++) Assert.True(Play(delays: true));
        // The 100 frames of 0.02 seconds would add two seconds to a running clock.
        Assert.Equal(arrivedAt, world.Clock.Now, tolerance: 0.05);

        Assert.True(SpinWait.SpinUntil(() => !Play(delays: false), TimeSpan.FromMinutes(1)));
        Assert.Equal(1, world.Clock.Scale);
    }

    [Fact]
    public void The_camera_sees_as_far_as_the_quality_allows()
    {
        using var test = TestWorld.Launch("Yard");
        test.World.Run(1);
        var quality = test.World.Scenes.FindComponent<IQualityManager>()!;
        var eye = test.World.Picture.MainEye!;
        float usual = eye.Far;
        Assert.Equal(quality.GetMaxFarClipPlane(), usual);

        using (test.World.Enter()) quality.SetConfig(0);

        Assert.True(eye.Far < usual);
    }
}
