/*
 * Checks that rented time adds up, runs down only under the right conditions and ends cleanly.
 * Belongings supplies the rent service with its storage, slots and pausable time, and Wait lets
 * that time pass. The second test also hands the service a Dialog, a proxy that records being
 * opened and can be closed from outside.
 */
using System.Reflection;
using Halyard.Game.Global.Interface.Dialogs;

namespace Halyard.Game.Tests.Global;

public class RentTests
{
    private const string Buff = "Buff/Sprinter", Other = "Buff/ExplosionResist";

    /// <summary>A question on the screen that anybody may take away.</summary>
    public class Dialog : DispatchProxy
    {
        public bool IsOpen { get; set; }

        /// <summary>
        /// Calls on the proxied interface arrive here. The arguments are dropped, so no answer ever
        /// comes back. "IsActive" is matched as plain text and must follow a renaming by hand.
        /// </summary>
        protected override object? Invoke(MethodInfo? method, object?[]? arguments)
        {
            if (method!.Name == nameof(IYesNoView.OpenWithSpecificConfig)) IsOpen = true;
            return method.Name == "IsActive" ? IsOpen : null;
        }
    }

    [Fact]
    public void Time_runs_only_while_the_thing_is_worn_and_play_goes_on()
    {
        using var game = new Belongings();
        game.Rent.RentItem(Buff, 10);
        game.Rent.RentItem(Other, 3);
        game.Rent.RentItem(Buff, 5);
        game.Slots.Worn.Add(Buff);
        // Renting twice adds the times, 10 + 5 = 15, but stores one piece; -1 stands for a thing
        // that is not rented.
        Assert.Equal((1, 15, -1), (game.Storage.GetItemCount(Buff), game.Rent.GetRentTimeLeft(Buff), game.Rent.GetRentTimeLeft("Item/SmallMedkit")));
        game.Wait(4.5);
        Assert.Equal((10, 3), (game.Rent.GetRentTimeLeft(Buff), game.Rent.GetRentTimeLeft(Other)));
        game.Time.Pause(game.Rent);
        // The wait is longer than the 10 left, so time leaking through the pause would end the
        // rent.
        game.Wait(30);
        Assert.Equal(10, game.Rent.GetRentTimeLeft(Buff));
    }

    [Fact]
    public void At_the_end_the_thing_goes_back_and_play_never_stays_frozen()
    {
        using var game = new Belongings();
        var dialog = DispatchProxy.Create<ISceneYesNoView, Dialog>();
        game.Rent.SetYesNoView(dialog);
        game.Rent.RentItem(Buff, 1);
        game.Slots.Worn.Add(Buff);
        game.Wait(1.5);
        Assert.Equal((0, -1, true), (game.Storage.GetItemCount(Buff), game.Rent.GetRentTimeLeft(Buff), game.Rent.ItemWasInRent(Buff)));
        Assert.Empty(game.Slots.Worn);
        Assert.True(game.Time.IsPause());
        // Another screen closes it without an answer.
        ((Dialog)(object)dialog).IsOpen = false;
        game.Wait(0.1);
        Assert.False(game.Time.IsPause());
    }
}
