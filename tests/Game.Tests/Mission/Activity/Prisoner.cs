/*
 * Plays the hero's part around an arrest. LockUp comes first and puts him in the cell, PayFine or
 * BeginEscape then lead towards the way out, and AssertFree checks that he is back in normal play.
 * The views are looked up at each read, so no state is kept between calls.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Mission.Activity.MiniGames.Jail;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.Player;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.Quests;

namespace Halyard.Game.Tests.Mission.Activity;

/// <summary>What a player does in the cell of the square.</summary>
internal static class Prisoner
{
    extension(Yard yard)
    {
        public TapDial Dial => yard.Find<JailEscapeView>().Object.FindBelow<TapDial>(withInactive: true)!;

        public string Time => yard.Find<PrisonView>().Object.FindNamed("Time")!.Get<Label>().Text;

        // The cell counts as a circle of two units around its middle at -12, 0, 0.
        public bool IsInCell => Vector3.Distance(yard.Place, new(-12, 0, 0)) < 2;

        public void LockUp()
        {
            yard.Cheat("arrest");
            yard.RunUntil(() => yard.Player.PlayerCurrentCondition() == PlayerGameCondition.Arrested, 20);
            yard.Run(0.1);
            Assert.Equal(nameof(PrisonerPlayerActor), yard.Actor);
        }

        /// <summary>Walks out, and says yes to the price if there is one.</summary>
        public void PayFine()
        {
            yard.Tap("T");
            yard.Run(0.2);
            // Without a question there is no price to confirm. The method returns without checking
            // the result, so the caller has to.
            if (!yard.Find<IYesNoView>().IsActive()) return;
            // Left picks the answer that Enter then confirms.
            yard.Tap("Left");
            yard.Tap("Enter");
            yard.Run(0.2);
        }

        /// <summary>Up to the first disc.</summary>
        public void BeginEscape()
        {
            yard.Tap("E");
            yard.Run(0.5);
            Assert.Equal(nameof(JailEscapeActor), yard.Actor);
            yard.Tap("Space");
        }

        public void AssertFree(Vector3? place = null)
        {
            Assert.Equal(("DefaultPlayerActor", PlayerGameCondition.Alive, true, false),
                (yard.Actor, yard.Player.PlayerCurrentCondition(), yard.ShowsHud, yard.IsPaused));
            // Unless the caller names a place, he has to stand within half a unit of the police
            // station's point on the map.
            var station = yard.World.Scenes.FindComponent<MapPlacesHelper>()!.GetMapPlacePoint(PlaceType.Police).Position;
            Assert.True(Vector3.Distance(yard.Place, place ?? station) < 0.5f);
            // Actor and condition alone would not show that he obeys the keys again, so he has to
            // pick up speed as well.
            yard.Hold("W", 0.6);
            Assert.True(yard.Speed > 3);
        }
    }
}
