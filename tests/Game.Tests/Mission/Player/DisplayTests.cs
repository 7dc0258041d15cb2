/*
 * Checks what the mission's displays show of armour, health, stamina, companions, parachutes and
 * money. The tests change the state through commands or managers, let the world run where a
 * display needs time, and then read the visuals in the scene. Icons, shares and amounts are put
 * into short strings or tuples, so one comparison covers both what is shown and what is not.
 */
using Halyard.Engine.Interface;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player.Displays;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Player;

public sealed class DisplayTests : IDisposable
{
    /// <summary>
    /// The test framework makes a new instance for each test case, so each has an empty folder for
    /// its saves, which Dispose deletes.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory("halyard-saves-").FullName;

    [Fact]
    public void Armour_of_the_last_game_is_on_the_screen_from_the_start()
    {
        // The first yard must be closed before the second opens on the same folder, so that the
        // armour can only come from what was saved.
        using (var yard = new Yard(saveFolder: folder))
        {
            Assert.False(ShowsArmour(yard));
            yard.Do("armour 60");
            yard.Run(0.1);
            Assert.True(ShowsArmour(yard));
        }
        using var later = new Yard(saveFolder: folder);
        Assert.Equal(60, later.Player.GetPlayerArmor());
        Assert.True(ShowsArmour(later));
    }

    [Fact]
    public void Fingers_get_rings_in_place_of_bars_with_the_same_shares()
    {
        using var yard = new Yard();
        yard.Player.ConfirmStaminaAction(StaminaActionType.Jump, 10);
        yard.Run(0.2);
        // The jump has cost half of the stamina. The share must be the same after the touch below,
        // since only the kind of gauge may change.
        Assert.Equal(["VitalBar health 1", "VitalBar stamina 0.5"], Gauges(yard));
        yard.World.Input.SetTouch(1, new(10, 10));
        yard.Run(0.2);
        Assert.Equal(["VitalRing health 1", "VitalRing stamina 0.5"], Gauges(yard));
        yard.Run(8);
        Assert.Equal(["VitalRing health 1"], Gauges(yard));
    }

    [Theory]
    [InlineData(0.62f, "friend")]
    [InlineData(0.58f, "friend medkit")]
    [InlineData(0.28f, "friend medkit warning")]
    public void A_companion_has_a_bar_and_asks_for_help_in_two_steps(float share, string signs)
    {
        using var yard = new Yard();
        Assert.Equal("", Signs());
        yard.World.Commands.Run("spawn NPC/StreetGangster1Teammate 3");
        yard.Run(0.2);
        var people = yard.Find<INPCManager>();
        // The transform belongs to an object somewhere below the companion, so the ID is sought
        // upwards from there.
        int companion = people.GetTeammateTransform()!.Object.FindUpwards<IWithID>()!.ID;
        // The cast cuts off the fraction, which leaves the health slightly under the given share
        // at most. The shares lie on both sides of the steps: 0.62 brings no sign, 0.58 the medkit
        // and 0.28 the warning too.
        people.SetNPCCurrentHP(companion, (int)(people.GetTeammateHealth()!.Value.Most * share));
        yard.Run(0.2);
        Assert.Equal(signs, Signs());

        string Signs() => string.Join(' ', yard.Find<TeamMateHPBarController>().Object.AllBelow<Visual>().Select(visual => visual switch
        {
            VitalGauge { Icon: "friend" } => "friend",
            SignLook sign => sign.Icon,
            _ => "",
        }).Where(icon => icon.Length > 0));
    }

    [Fact]
    public void Parachutes_are_counted_while_he_wears_one_that_runs_out()
    {
        using var yard = new Yard();
        var display = yard.Find<PlayerEquipmentSupportItemDisplay>().Object;
        yard.Do("wear Item/Parachute/Infantry");
        yard.Find<IStorageManager>().ChangeItemCount("Item/Parachute/Infantry", 3, false);
        Assert.Equal((true, "3"), (display.IsActive, display.Get<AmountLook>().Amount));
        yard.Do("wear Item/Parachute/Glider");
        // The glider does not run out, so the display stays but its amount is empty.
        Assert.Equal((true, ""), (display.IsActive, display.Get<AmountLook>().Amount));
        yard.Find<ISlotsManager>().UnequipItem("Item/Parachute/Glider");
        yard.Run(1);
        Assert.False(display.IsActive);
    }

    [Fact]
    public void Money_that_he_gets_or_spends_is_added_up_but_a_price_is_never_shown_as_a_gain()
    {
        using var yard = new Yard();
        var (storage, look) = (yard.Find<IStorageManager>(), yard.Find<PlayerEquipmentItemDisplay>().Object.Get<AmountLook>());
        // Changes of the same sign add up and a change of sign starts anew: 1500 + 400 gives
        // +1900, then -1000 is shown as itself and not as +900, -50 makes it –1050, and 20 starts
        // again at +20.
        foreach (var (change, shown) in new[] { (1500, "+1500"), (400, "+1900"), (-1000, "–1000"), (-50, "–1050"), (20, "+20") })
        {
            storage.ChangeItemCount(CurrencyInfo.Money, change, forceSave: false);
            Assert.Equal(shown, look.Change);
        }
    }

    public void Dispose() => Directory.Delete(folder, true);

    private static IEnumerable<string> Gauges(Yard yard) => yard.Find<SceneCanvas>().Object.AllBelow<VitalGauge>()
        .Select(gauge => FormattableString.Invariant($"{gauge.GetType().Name} {gauge.Icon} {gauge.Share}"));

    private static bool ShowsArmour(Yard yard)
    {
        using var _ = yard.World.Enter();
        return SceneContext.Instance.Object.Scene.Find<PlayerArmorSliderDisplay>() != null;
    }
}
