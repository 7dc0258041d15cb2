using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Consent;

public interface IPrivacyPolicyView : IView
{
    /// <summary>Shows the policy and calls back once it is accepted: at once if it was before.</summary>
    void Open(Action? accept);
}
