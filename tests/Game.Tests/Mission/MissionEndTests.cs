using Halyard.Engine.Input;
using Halyard.Engine.Scenes;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.Tutorial;

namespace Halyard.Game.Tests.Mission;

public sealed class MissionEndTests
{
    /// <summary>Every object knows its scene, so one that is kept by mistake shows here, and keeps a hundred megabytes of city with it.</summary>
    [Fact, NeedsCity]
    public void Nothing_of_a_mission_is_reachable_after_it_has_ended()
    {
        using var test = TestWorld.Launch("GlobalGame", isDrawn: false);
        var world = test.World;
        world.Run(3);
        world.Input.Set(Button.W, true);
        world.Run(2);
        world.Input.Set(Button.W, false);
        // His death slows time and silences the world, and ends with the mission before he is back on his feet.
        world.Commands.AreAllowed = true;
        world.Commands.Run("hero die");
        world.Run(0.5);
        using (world.Enter()) world.Scenes.FindComponent<ITutorialManager>()!.AskWhatToSkip();
        Scene[] ended = [.. world.Scenes.All];
        Assert.Contains(ended, scene => scene.Name == "MainLocation");

        using (world.Enter()) world.Scenes.FindComponent<IGameModeManager>()!.RunGameMode(GameModeType.None);
        world.Run(3);

        Assert.DoesNotContain(ended, scene => scene.IsLoaded);
        string[] paths = [.. Heap.ReachableFrom(world, IsOver).Where(found => IsOver(found.Value)).Select(found => $"{found.Way}")];
        Assert.True(paths.Length == 0, "The mission is still reachable:\n" + string.Join('\n', paths.Take(8)));

        bool IsOver(object found) => found is Scene scene && ended.Contains(scene);
    }
}
