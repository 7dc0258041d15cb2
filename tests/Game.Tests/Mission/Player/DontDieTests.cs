/*
 * Checks the offer to save the player by watching an advert, with the real manager among mocks for
 * everything it asks. The mocks answer by the name of the called member, and the list of notes
 * shows which way it went: healed by the player manager, or hurt through the callback given to
 * TrySavePlayer. The test steps the world by hand, because the offer opens only some time after it
 * is accepted.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.RemoteConfig;
using Halyard.Game.Mission.DontDie;
using Halyard.Game.Mission.Hud.Offers;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Tests.Mission.Player;

public class DontDieTests
{
    [Theory]
    [InlineData(AdsResult.Finished, true)]
    [InlineData(AdsResult.Skipped, false)]
    public void Only_a_finished_advert_saves_him_and_nobody_is_asked_twice_in_a_row(AdsResult result, bool isSaved)
    {
        using var test = new TestWorld();
        var told = new List<string>();
        bool isInAction = true;
        Action watch = () => { };
        Stand<IRemoteConfigManager>((_, _) => true);
        // A property is asked for under the name of its getter. The lambda reads the variable at
        // each call, so setting it to false later ends the action for the manager.
        Stand<IAdvertTact>((call, _) => call != "get_" + nameof(IAdvertTact.IsInAction) || isInAction);
        Stand<IPlayerManager>((call, _) => Note(call == nameof(IPlayerManager.RefreshPlayer), "healed"));
        Stand<IAdsManager>((call, words) =>
        {
            if (call == nameof(IAdsManager.IsRewardReady)) return true;
            ((Action<AdsResult>)words[0]!)(result);
            return null;
        });
        Stand<IYesNoView>((call, words) =>
        {
            // Keeps the click of the first button for the test to press. Until the view opens,
            // watch does nothing, which is why the first press below leaves the list empty.
            if (call == nameof(IYesNoView.OpenWithSpecificConfig)) watch = ((YesNoViewConfig)words[0]!).FirstButtonConfig.ClickAction!;
            return null;
        });
        var manager = new DontDieManager();
        test.Begin(scene => scene.AddObject("Offer").Add(manager), new() { IsTestContext = true });
        test.Step();

        // In a fight or a chase nobody is asked.
        Assert.False(manager.TrySavePlayer(() => told.Add("hurt")));
        isInAction = false;
        Assert.True(manager.TrySavePlayer(() => told.Add("hurt")));
        Assert.True(manager.IsPlayerGodMode());
        // Nothing covers the picture until one has seen what happened.
        test.Step(25);
        watch();
        Assert.Empty(told);
        test.Step(25);
        watch();
        Assert.Equal([isSaved ? "healed" : "hurt"], told);
        Assert.Equal(isSaved, manager.IsPlayerGodMode());
        Assert.False(manager.TrySavePlayer(() => told.Add("hurt")));
        test.Step(6 * 50 + 1);
        Assert.False(manager.IsPlayerGodMode());

        void Stand<T>(Func<string, object?[], object?> answer) where T : class, IBean => test.World.Companion<Mocks>().Add(Oracle.Make<T>(answer));

        object? Note(bool isTrue, string what)
        {
            if (isTrue) told.Add(what);
            return null;
        }
    }
}
