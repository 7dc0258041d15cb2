/*
 * Extends the yard with moves that tests of the small games share: walking up to a place, taking
 * its card with E, waiting for a condition and closing the reward. Hack and GetOn assert that a
 * card is shown before they tap, so a failed approach shows up there and not later in the game.
 */
using Halyard.Game.Mission.Activity.MiniGames.CashMachine;
using Halyard.Game.Mission.Activity.MiniGames.Treadmill;
using Halyard.Game.Mission.Activity.Places;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.Quests;

namespace Halyard.Game.Tests.Mission.Activity;

/// <summary>What a player does on the square with the small games.</summary>
internal static class Pastimes
{
    extension(Yard yard)
    {
        public void Hack()
        {
            yard.Put(0, 0.05f, 6, 0);
            yard.Hold("W", 0.25);
            yard.Run(0.3);
            Assert.NotNull(yard.Find<IActivityOfferPanel>().Shown);
            yard.Tap("E");
            Assert.Equal((nameof(AtmHackingActor), true), (yard.Actor, yard.IsPaused));
            yard.Run(0.3);
        }

        /// <summary>Up to the first moment in which taps count.</summary>
        public void GetOn()
        {
            yard.Put(8, 0.05f, -2.4f);
            yard.Hold("W", 0.3);
            yard.Run(0.3);
            Assert.NotNull(yard.Find<IActivityOfferPanel>().Shown);
            yard.Tap("E");
            yard.RunUntil(() => yard.Find<TreadmillActor>().ToLanding != null, 5);
        }

        public void RunUntil(Func<bool> isSo, double atMost)
        {
            for (double time = 0; !isSo(); time += 1 / 60.0)
            {
                // The limit counts frames of 1/60 second and not real time, so atMost 1 allows
                // about 60 frames. A condition that already holds costs no frame.
                Assert.True(time < atMost);
                yard.Frame();
            }
        }

        /// <summary>Closes the stars and the reward.</summary>
        public void LeaveReward()
        {
            // Closes at most three screens and gives each 1.2 seconds before Escape. If nothing
            // pauses the game, only the final check is left.
            for (int i = 0; i < 3 && yard.IsPaused; i++)
            {
                yard.Run(1.2);
                yard.Tap("Escape");
            }
            yard.Run(0.3);
            Assert.Equal((false, true, "DefaultPlayerActor"), (yard.IsPaused, yard.ShowsHud, yard.Actor));
        }
    }
}
