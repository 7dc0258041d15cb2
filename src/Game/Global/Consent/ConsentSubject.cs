using Halyard.Game.Global.Composition;
using Halyard.Game.Global.Interface.Canvases;

namespace Halyard.Game.Global.Consent;

/// <summary>Consent and the privacy policy, inside the game. Before it, the <see cref="StartUpScene"/> asks.</summary>
internal sealed class ConsentSubject : Subject
{
    public override void AddTo(GameSetup game)
    {
        game.Services.Add(new ConsentRecord());
        PrivacyPolicyView.AddTo(game.Canvas);
    }

    public override void AddTo(ScreenTour tour) => tour.AddOverMenu("privacy", () =>
    {
        var view = tour.Get<IPrivacyPolicyView>();
        view.Open();
        view.GetViewObject()!.FindNamed("Policy")!.IsActive = true;
    });
}
