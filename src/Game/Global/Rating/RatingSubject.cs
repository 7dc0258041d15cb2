/*
 * Registers the local review service and a cheat with the game, and gives each mission's canvas a
 * rating dialog. The cheat opens that dialog through IRateUsView, without going through
 * RewardClosed and its count.
 */
using Halyard.Engine.Development;
using Halyard.Game.Common.Cheats;
using Halyard.Game.Global.Composition;

namespace Halyard.Game.Global.Rating;

/// <summary>The prompt that asks for a rating.</summary>
internal sealed class RatingSubject : Subject
{
    public override void AddTo(GameSetup game)
    {
        game.Services.Add(new LocalReviewService());
        game.Cheats.Add(new RateCheat());
    }

    public override void AddTo(MissionSetup mission) => RateUsView.AddTo(mission.Canvas, "feedback@halyard.invalid");

    private sealed class RateCheat() : Cheat("rate", ": asks for a rating")
    {
        protected override string Do(CommandWords words)
        {
            Find<IRateUsView>().Open();
            return "";
        }
    }
}
