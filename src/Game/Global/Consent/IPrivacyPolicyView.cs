using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Consent;

public interface IPrivacyPolicyView : IView
{
    /// <summary>Calls back once the policy is accepted: at once if it was before.</summary>
    void Open(Action? accept);
}
